#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

struct AnswerOption {
    void read(NetDataPackage* package);

    u32 value1 = 0;
    ServerText text;
    u32 value2 = 0;
};

struct QuizQuestion {
    void read(NetDataPackage* package);

    u32 id = 0;
    ServerText text;
    u8 value = 0;
    std::vector<AnswerOption> options;
};

/// The questions of a quiz. Only kept: nothing in the game uses it.
class AllQuestions : public Response {
  public:
    AllQuestions() : Response(0) {}
    void read(NetDataPackage* package) override;

    std::vector<QuizQuestion> questions;
};

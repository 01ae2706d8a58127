#pragma once

#include <string>
#include <vector>

#include "Classes/net/message.h"

struct AnswerOption {
    void read(NetDataPackage* package);

    u32 value1 = 0;
    std::string text;
    u32 value2 = 0;
};

struct QuizQuestion {
    void read(NetDataPackage* package);

    u32 id = 0;
    std::string text;
    u8 value = 0;
    std::vector<AnswerOption> options;
};

/// The questions of a quiz.
class AllQuestions : public Response {
  public:
    AllQuestions() : Response(0) {}
    void read(NetDataPackage* package) override;

    std::vector<QuizQuestion> questions;
};

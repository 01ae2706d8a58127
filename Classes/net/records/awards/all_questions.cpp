/*
 * Reads three nested levels: the questions, their fields, and the options that close each question
 * before the next one starts.
 */
#include "Classes/net/records/awards/all_questions.h"

#include "Classes/net/records/wire_fields.h"

void AnswerOption::read(NetDataPackage* package) { readFields(package, value1, text, value2); }

void QuizQuestion::read(NetDataPackage* package) {
    readFields(package, id, text, value);
    readList<u8>(package, options);
}

void AllQuestions::read(NetDataPackage* package) { readList<u8>(package, questions); }

/*
 * Sends lines to one colour logger on stderr, built at first use, and keeps error lines in a list
 * besides. Logger starts at info, so debug lines show only after SetLevel lowers the threshold.
 */
#include "engine/core/log.h"

#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

namespace {

constexpr std::size_t kMostErrorsKept = 100;
std::vector<std::string> s_errors;

spdlog::logger& Logger() {
    static const std::shared_ptr<spdlog::logger> s_logger = [] {
        auto logger = std::make_shared<spdlog::logger>("", std::make_shared<spdlog::sinks::stderr_color_sink_mt>());
        logger->set_pattern("%H:%M:%S.%e %^%L%$ %v");
        logger->set_level(spdlog::level::info);
        logger->flush_on(spdlog::level::err);
        return logger;
    }();
    return *s_logger;
}

spdlog::level::level_enum Level(eLogLevel level) {
    switch (level) {
        case eLogLevel::Debug:
            return spdlog::level::debug;
        case eLogLevel::Info:
            return spdlog::level::info;
        case eLogLevel::Warning:
            return spdlog::level::warn;
        case eLogLevel::Error:
            return spdlog::level::err;
    }
    return spdlog::level::err;
}

}  // namespace

void Log::Write(eLogLevel level, const std::string& line) {
    // Passed as an argument, so that braces inside a finished line are not read as a format.
    Logger().log(Level(level), "{}", line);
    // Keeps the first 100; later errors are printed but not kept until TakeErrors empties the
    // list.
    if (level == eLogLevel::Error && s_errors.size() < kMostErrorsKept) s_errors.push_back(line);
}

void Log::SetLevel(eLogLevel lowest) {
    Logger().set_level(Level(lowest));
}

std::vector<std::string> Log::TakeErrors() {
    return std::exchange(s_errors, {});
}

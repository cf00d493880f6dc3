/*
 * Turns messages into timestamped lines and delivers them to the console, a file and a store of
 * the newest lines. Both cclog and cclogf end in write, which masks, cuts and replaces control
 * bytes before it delivers. Masking has two passes: Log::masked first finds registered secrets, by
 * a two-byte filter and then a table of beginnings, and withFieldsMasked then hides the values of
 * fields with telling names. Settings, stored lines and secrets share one State behind one lock.
 */
#include "base/Log.h"

#include <algorithm>
#include <bitset>
#include <cmath>
#include <cstdio>
#include <deque>
#include <mutex>
#include <optional>
#include <unordered_map>
#include <vector>

#include "base/Clock.h"
#include "base/Text.h"
#include "base/Utf8.h"

namespace vuro {

namespace {

constexpr size_t kCollectedBytes = 256 * 1024;
// Also the key length in State::secrets, so each stored secret must fill a whole key.
constexpr size_t kShortestSecret = 4;  // anything shorter would blot out ordinary words
constexpr std::string_view kMask = "***";
// Must be lower-case letters only: they are compared with lower-cased words that hold nothing but
// letters.
constexpr std::string_view kSecretFields[] = {"sess",  "session", "sessionid", "password", "passwd", "pwd",    "pw",
                                              "token", "receipt", "sign",      "secret",   "ticket", "authkey"};

struct State {
    // Recursive, because write holds it while Log::masked locks it again.
    std::recursive_mutex lock;
    std::deque<std::string> lines;
    size_t lineBytes = 0;
    std::unordered_map<std::string, std::vector<std::string>> secrets;  // by how they begin, longest first
    std::bitset<0x10000> firstTwoBytes;                                 // of all secrets
    std::string file;
    bool console = true;
};

// Never destroyed: workers and destructors log until the very end.
State& state() {
    static State* const instance = new State;
    return *instance;
}

bool isLetter(char byte) { return (byte >= 'a' && byte <= 'z') || (byte >= 'A' && byte <= 'Z'); }

// A field name counts at the start of the word or from a capital on: "userToken" matches "token",
// but "design" doesn't match "sign".
bool namesSecret(std::string_view word) {
    const auto endsWith = [word](std::string_view field) {
        if (word.size() < field.size()) return false;
        const size_t start = word.size() - field.size();
        const bool startsWord = start == 0 || word[start] < 'a';
        // Comparing the first letter comes before toLower, which has to build a string.
        return startsWord && (word[start] | 0x20) == field[0] && toLower(word.substr(start)) == field;
    };
    return std::ranges::any_of(kSecretFields, endsWith);
}

struct Stretch {
    size_t start, end;
};

// The value of the field whose name ends at `nameEnd`: "name":"value", name=value or ["name"]="value", also where the
// quotes are escaped.
std::optional<Stretch> fieldValue(std::string_view line, size_t nameEnd) {
    // Steps over what may close a name, such as the quote and bracket in ["name"]=. Without a sign
    // behind it, the word is no field.
    const size_t sign = line.find_first_not_of("\\\"] ", nameEnd);
    if (sign == line.npos || (line[sign] != ':' && line[sign] != '=')) return std::nullopt;
    size_t start = std::min(line.find_first_not_of(' ', sign + 1), line.size());
    size_t end = start;
    if (line.substr(start).starts_with("\\\"")) {
        start += 2;
        end = line.find("\\\"", start);
    } else if (line.substr(start).starts_with('"')) {
        // A backslash takes the next byte with it, so an escaped quote doesn't end the value. This
        // may step past the end, hence the min below.
        end = ++start;
        while (end < line.size() && line[end] != '"') end += line[end] == '\\' ? 2 : 1;
    } else {
        end = line.find_first_of(",&} \n", start);
    }
    return Stretch{start, std::min(end, line.size())};
}

std::string withFieldsMasked(std::string_view line) {
    std::string text;
    size_t copied = 0;
    for (size_t at = 0; at < line.size(); ++at) {
        const size_t wordStart = at;
        while (at < line.size() && isLetter(line[at])) ++at;
        if (at == wordStart || !namesSecret(line.substr(wordStart, at - wordStart))) continue;
        if (const auto value = fieldValue(line, at)) {
            // In "token=abc&x=1" the value is bytes 6 to 9: "token=" is copied, the mask added,
            // and copying resumes at "&x=1".
            text.append(line.substr(copied, value->start - copied)).append(kMask);
            at = copied = value->end;
        }
    }
    return text.append(line.substr(copied));
}

// The text needs at least two bytes. "ab" gives 0x6162.
size_t firstTwoBytes(std::string_view text) {
    return static_cast<unsigned char>(text[0]) << 8 | static_cast<unsigned char>(text[1]);
}

// The length of the secret that the text begins with, or 0. Each login brings new ones, and every line is searched.
size_t secretAt(std::string_view text) {
    // Spares building a string and searching the table where no secret begins with these two
    // bytes. The caller holds the lock.
    if (!state().firstTwoBytes[firstTwoBytes(text)]) return 0;
    const auto found = state().secrets.find(std::string(text.substr(0, kShortestSecret)));
    if (found == state().secrets.end()) return 0;
    const auto secret = std::ranges::find_if(found->second, [text](const auto& one) { return text.starts_with(one); });
    return secret == found->second.end() ? 0 : secret->size();
}

// Outside text reaches the log, and a terminal would obey these.
bool isControl(unsigned char byte) { return (byte < ' ' && byte != '\n' && byte != '\t') || byte == 0x7F; }

void write(const std::string& prefix, std::string_view message) {
    State& log = state();
    const std::scoped_lock locked(log.lock);
    // Masking comes before the cut, since half a secret at the end would no longer be recognised.
    const std::string whole = prefix + Log::masked(message);
    std::string line(utf8::firstBytes(whole, Log::kMaxLineBytes));
    std::ranges::replace_if(line, isControl, '?');
    line += '\n';

    if (log.console) {
        std::fwrite(line.data(), 1, line.size(), stdout);
        std::fflush(stdout);
    }
    // Opened and closed for each line, so a new path counts from the next line on. If it can't be
    // opened, the line still reaches the other places.
    if (FILE* file = log.file.empty() ? nullptr : std::fopen(log.file.c_str(), "ae")) {
        std::fwrite(line.data(), 1, line.size(), file);
        std::fclose(file);
    }
    // Counted before the move, after which the line's size can't be relied on.
    log.lineBytes += line.size();
    log.lines.push_back(std::move(line));
    // Drops the oldest lines until the rest fits. The size is subtracted while the line still
    // exists.
    for (; log.lineBytes > kCollectedBytes; log.lines.pop_front()) log.lineBytes -= log.lines.front().size();
}

}  // namespace

void cclog(std::string_view line) {
    const double now = Clock::wall();
    // The fraction of the second: 12.25 gives 250.
    const auto milliseconds = static_cast<int>((now - std::floor(now)) * 1000);
    write(strformat("[%s %03d]:", Clock::formatLocalTime("%m-%d %H:%M:%S", now).c_str(), milliseconds), line);
}

void cclogf(const char* format, ...) {
    va_list values;
    va_start(values, format);
    const std::string message = vstrformat(format, values);
    va_end(values);
    write(Clock::formatLocalTime("[%m-%d %H:%M:%S]", Clock::wall()), message);
}

std::string Log::collected() {
    const std::scoped_lock locked(state().lock);
    std::string text;
    for (const std::string& line : state().lines) text += line;
    return text;
}

void Log::clearCollected() {
    const std::scoped_lock locked(state().lock);
    state().lines.clear();
    // A count left standing would make write drop new lines too early.
    state().lineBytes = 0;
}

void Log::setFile(std::string path) {
    const std::scoped_lock locked(state().lock);
    state().file = std::move(path);
}

void Log::setConsole(bool on) {
    const std::scoped_lock locked(state().lock);
    state().console = on;
}

void Log::addSecret(std::string_view secret) {
    const std::scoped_lock locked(state().lock);
    if (secret.size() < kShortestSecret) return;
    auto& secrets = state().secrets[std::string(secret.substr(0, kShortestSecret))];
    if (std::ranges::find(secrets, secret) != secrets.end()) return;
    state().firstTwoBytes.set(firstTwoBytes(secret));
    secrets.emplace_back(secret);
    // secretAt takes the first match. With "abcd" ahead of "abcdef", the "ef" would stay readable.
    std::ranges::sort(secrets, std::greater{}, &std::string::size);
}

std::string Log::masked(std::string_view line) {
    const std::scoped_lock locked(state().lock);
    std::string text;
    size_t done = 0;  // copied or masked
    for (size_t at = 0; at + kShortestSecret <= line.size(); ++at) {
        const size_t length = secretAt(line.substr(at));
        if (length == 0) continue;
        // With the secrets "abcde" and "defgh", "xabcdefghy" gets one mask at 1, which sets done
        // to 6. The match at 4 lies before that and only moves done to 9, so the result is
        // "x***y".
        if (at >= done) text.append(line.substr(done, at - done)).append(kMask);
        done = std::max(done, at + length);  // secrets may overlap
    }
    return withFieldsMasked(text.append(line.substr(done)));
}

}  // namespace vuro

#pragma once

#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

/// A small web service on the loopback that answers with what it is told, one request after the other.
class TranslationService {
public:
    TranslationService();
    ~TranslationService();
    TranslationService(const TranslationService&) = delete;
    TranslationService& operator=(const TranslationService&) = delete;

    std::string Address() const;
    /// To each request that contains `words`. Any other gets an empty page.
    void Answer(const std::string& words, std::string body, int status = 200);
    /// Whole, with their headers, since the last call.
    std::vector<std::string> TakeRequests();

private:
    struct Page {
        std::string body;
        int status;
    };

    void Serve();
    std::string AnswerTo(const std::string& request);

    int mListener;
    int mPort = 0;
    std::mutex mLock;
    std::map<std::string, Page> mPages; ///< Under `mLock`, and so is the next.
    std::vector<std::string> mRequests;
    std::thread mThread;
};

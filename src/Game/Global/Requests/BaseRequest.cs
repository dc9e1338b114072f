/*
 * Sends blocking HTTP requests and turns the answers into typed responses. PerformReliableRequest
 * walks through the time limits, asks the shared spam checker before each try and calls the
 * subclass's PerformRequest. That method sends through DoGetRequest or DoPostRequest, which both
 * end in Perform, and parses the text with Deserialize. Perform turns the usual network failures
 * into a response with status 0, so that the loop can go on to the next try.
 */
using System.Net.Http.Headers;
using System.Text;
using System.Text.Json;

namespace Ostrel.Zelkor.Global;

/// <summary>What all requests share.</summary>
/// <param name="RetryTimeouts">The time limit of each try, in milliseconds. There are as many tries as limits.</param>
public sealed record RequestBaseParams(int[] RetryTimeouts, RequestSpamChecker SpamChecker, ILogger Logger);

/// <summary>One question to a server, asked again while it fails. It blocks, so only the worker thread asks.</summary>
public abstract class BaseRequest<T>(RequestBaseParams shared) where T : BaseResponse, new()
{
    /// <summary>
    /// This is 1,048,576 bytes. Send buffers the body, so a longer one makes it throw
    /// HttpRequestException and the try fails.
    /// </summary>
    private const long LargestAnswer = 1 << 20;

    /// <summary>
    /// Being static in a generic class, there is one client for each response type. Redirects are
    /// not followed, so the request's headers go to no other address. Connections are renewed after
    /// five minutes, which lets changed DNS entries take effect.
    /// </summary>
    private static readonly HttpClient client = new(new SocketsHttpHandler { AllowAutoRedirect = false, PooledConnectionLifetime = TimeSpan.FromMinutes(5) })
    {
        Timeout = Timeout.InfiniteTimeSpan, // each try has its own
        MaxResponseContentBufferSize = LargestAnswer,
    };

    protected enum ErrorCode
    {
        NoError = 0,
        RequestError = 1,
        ResponseStreamError = 2,
    }

    /// <summary>Calls back once, whatever happens. Without any try there is no response.</summary>
    public void PerformReliableRequest(Action<T?> callback)
    {
        T? response = null;
        foreach (var timeout in shared.RetryTimeouts)
        {
            // A refusal ends the loop instead of waiting, and its message replaces the response of
            // an earlier failed try.
            if (!shared.SpamChecker.RequestCountIsOk())
            {
                response = new T { ErrorMessage = $"Too many requests. Ignoring {typeof(T).Name}" };
                break;
            }
            // Counted before sending, so that a failed try uses up the allowance too.
            shared.SpamChecker.RequestSend();
            response = PerformRequest(timeout);
            // The code alone decides. A 200 with an unreadable text is not asked again, though it
            // may still be logged because IsOk is false.
            if (response.HttpCode == 200) break;
        }
        if (response is null) shared.Logger.LogError($"{GetType().Name} error. ");
        else if (!response.IsOk) shared.Logger.LogError($"{GetType().Name} error. {response.GetErrorMessage()}");
        callback(response);
    }

    /// <summary>One try.</summary>
    protected abstract T PerformRequest(int timeout);

    /// <summary>An empty response for a text that cannot be read.</summary>
    protected static T Deserialize(string json)
    {
        // A failed try leaves an empty text, and returning here saves raising and catching a
        // JsonException for it.
        if (json.Length == 0) return new T();
        try { return JsonSerializer.Deserialize<T>(json) ?? new T(); }
        catch (JsonException) { return new T(); }
    }

    protected Response DoGetRequest(string url, IReadOnlyDictionary<string, string> headers, int timeout) =>
        Perform(new HttpRequestMessage(HttpMethod.Get, url) { Content = Json("") }, headers, timeout);

    protected Response DoPostRequest(string url, IReadOnlyDictionary<string, string> headers, IReadOnlyDictionary<string, string> body, int timeout) =>
        DoPostRequest(url, headers, JsonSerializer.Serialize(body), timeout);

    protected Response DoPostRequest(string url, IReadOnlyDictionary<string, string> headers, string body, int timeout) =>
        Perform(new HttpRequestMessage(HttpMethod.Post, url) { Content = Json(body) }, headers, timeout);

    private static StringContent Json(string text) => new(text, Encoding.UTF8, new MediaTypeHeaderValue("application/json"));

    private Response Perform(HttpRequestMessage request, IReadOnlyDictionary<string, string> headers, int timeout)
    {
        using var _ = request;
        foreach (var (name, value) in headers)
        {
            // Adding appends to a name that is already present, so the old value is removed first
            // to leave just one.
            request.Headers.Remove(name);
            request.Headers.TryAddWithoutValidation(name, value);
        }
        // The time covers the whole answer. Otherwise a server that sends a letter a minute could hold the thread for ever.
        using var patience = new CancellationTokenSource(timeout);
        try
        {
            using var answer = client.Send(request, patience.Token);
            // Throws for any code outside 200 to 299, so a 404 reaches the caller as status 0 with
            // an empty text, like a lost connection.
            answer.EnsureSuccessStatusCode();
            using var reader = new StreamReader(answer.Content.ReadAsStream(patience.Token), Encoding.UTF8);
            var content = reader.ReadToEnd();
            // Several values of one header become a single text such as "a, b".
            var told = answer.Headers.Concat(answer.Content.Headers).ToDictionary(header => header.Key, header => string.Join(", ", header.Value));
            return new((int)answer.StatusCode, told, content, ErrorCode.NoError);
        }
        catch (Exception problem) when (problem is HttpRequestException or OperationCanceledException or IOException or InvalidOperationException)
        {
            shared.Logger.LogError($"{request.RequestUri}\n{problem.Message}\n{problem.StackTrace}");
            return new(0, null, "", ErrorCode.RequestError);
        }
    }

    /// <param name="StatusCode">0 when no answer came.</param>
    protected readonly record struct Response(int StatusCode, IReadOnlyDictionary<string, string>? Headers, string Content, ErrorCode Error);
}

public sealed class GetTimeRequest(string baseAddress, IReadOnlyDictionary<string, string> headers, RequestBaseParams shared)
    : BaseRequest<GetTimeResponse>(shared)
{
    /// <summary>
    /// Closing slashes are trimmed, so the address may be given with or without them.
    /// </summary>
    private readonly string endpoint = $"{baseAddress.TrimEnd('/')}/getTime_1_0";

    protected override GetTimeResponse PerformRequest(int timeout)
    {
        var answer = DoGetRequest(endpoint, headers, timeout);
        // Headers and HttpCode are left out of the JSON and have to be copied from the answer.
        // Without the code, the loop would take a good answer for a failure and ask again.
        var response = Deserialize(answer.Content);
        (response.Headers, response.HttpCode) = (answer.Headers, answer.StatusCode);
        return response;
    }
}

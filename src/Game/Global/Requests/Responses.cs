using System.Net;
using System.Text.Json.Serialization;

namespace Ostrel.Zelkor.Global;

/// <summary>What a server said, or why it said nothing.</summary>
public abstract class BaseResponse
{
    [JsonIgnore] public IReadOnlyDictionary<string, string>? Headers { get; internal set; }

    /// <summary>0 when no answer came.</summary>
    [JsonIgnore] public int HttpCode { get; internal set; }

    public string ErrorMessage { get; set; } = "";

    [JsonIgnore] public virtual bool IsOk => HttpCode == 200;

    public string GetErrorMessage() => $"HTTP code: {(HttpStatusCode)HttpCode}, {ErrorMessage}";
}

public sealed class GetTimeResponse : BaseResponse
{
    /// <summary>Milliseconds since 1970, UTC.</summary>
    [JsonPropertyName("message")] public long message { get; set; }

    [JsonIgnore] public override bool IsOk => base.IsOk && message > 0;

    /// <summary>The start of 1970 if the answer of the server cannot be read.</summary>
    [JsonIgnore] public DateTime DateTimeUTC => message is > 0 and < 253_402_300_800_000 ? DateTime.UnixEpoch.AddMilliseconds(message) : DateTime.UnixEpoch;
}

/*
 * Checks the request for the server's time against a small server that hangs up, stalls or talks
 * nonsense as told. Ask performs one reliable request, which tries again after a failure, with one
 * timeout in milliseconds for each try. Most tests work without a game world; one runs the real
 * TimeManager and RequestManager to see that frames go on meanwhile.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class RequestTests : IDisposable
{
    private static readonly Dictionary<string, string> headers = new() { ["Auth-Token"] = "let me in" };

    private readonly SmallServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void The_time_comes_from_the_server_after_whatever_went_wrong_before()
    {
        // The tries meet a closed connection, status 503, an answer too late for the limit of 3000
        // ms, and at last the time.
        server.HangsUp().Says("busy", status: 503).Waits(15000).Says("""{"message": 1766440000000}""");
        // On a busy machine the impatient try may be over before it has reached the server; then the next one has to wait.
        var response = Ask(60000, 60000, 3000, 60000, 60000);
        Assert.True(response!.IsOk);
        Assert.Equal(new DateTime(2025, 12, 22, 21, 46, 40, DateTimeKind.Utc), response.DateTimeUTC);
        // Five timeouts allow five tries, but the fourth succeeds and ends it.
        Assert.Equal(4, server.Requests.Count);
        Assert.All(server.Requests, request => Assert.Contains("Auth-Token: let me in", request));
        Assert.All(server.Requests, request => Assert.StartsWith("GET /getTime_1_0 ", request));
    }

    [Theory]
    [InlineData("""{"message": 0}""")]
    [InlineData("<html>")]
    [InlineData("")]
    [InlineData("""{"message": "soon"}""")]
    public void Nonsense_is_no_time_and_is_not_asked_for_again(string body)
    {
        // The second answer would be a valid time. It is there to be left alone: a complete answer
        // with status 200 ends the tries, even if it makes no sense.
        server.Says(body).Says("""{"message": 5}""");
        var response = Ask(20000, 20000)!;
        Assert.Equal(200, response.HttpCode);
        Assert.False(response.IsOk);
        Assert.Single(server.Requests);
    }

    [Fact]
    public void An_answer_that_breaks_off_counts_as_none()
    {
        // Promises 500 bytes and sends far fewer. The code is 0 and not 200, as if nothing had
        // come.
        server.Says("""{"message": 17""", claims: 500);
        Assert.Equal("HTTP code: 0, ", Ask(20000)!.GetErrorMessage());
    }

    [Fact]
    public void Ten_tries_a_minute_are_enough()
    {
        // The first request uses up its six tries and the second gets four, which makes ten; the
        // next is refused without reaching the server. Both share one spam checker, so their tries
        // add up.
        var shared = Shared(20000, 20000, 20000, 20000, 20000, 20000);
        for (var i = 0; i < 20; i++) server.HangsUp();
        Ask(shared);
        Assert.Equal("Too many requests. Ignoring GetTimeResponse", Ask(shared)!.ErrorMessage);
        Assert.Equal(10, server.Requests.Count);
    }

    [Fact]
    public void No_frame_waits_for_an_answer_and_none_is_lost_with_a_scene()
    {
        server.HangsUp().Says("""{"message": 1766440000000}""", after: 500);
        var world = new ShellWorld(deterministic: false);
        StandIn.Of<IRemoteConfigManager>(("GetStringValue", static _ => "let me in"));
        var (clocks, requests) = (new TimeManager(), new RequestManager { baseAddress = server.Address, retryTimeouts = [60000, 60000] });
        world.Start(clocks, requests, new ExternalThreadExecuter(), new MainThreadExecutor());
        world.World.Run(3.1f);
        Assert.False(clocks.GetServerTime()); // the frames went on
        // Each round changes the scene while the answer is under way. It must still arrive, and by
        // the second request, so the changes start no new ones.
        for (var i = 0; !clocks.GetServerTime(); i++)
        {
            Assert.True(i < 6000, "No answer came.");
            world.Tell(SceneType.Menu);
            Thread.Sleep(10);
            world.World.Frame();
        }
        Assert.Equal(2, server.Requests.Count);
    }

    private GetTimeResponse? Ask(params int[] timeouts) => Ask(Shared(timeouts));

    /// <summary>
    /// The callback has to run before PerformReliableRequest returns, or the result is null.
    /// </summary>
    private GetTimeResponse? Ask(RequestBaseParams shared)
    {
        GetTimeResponse? answer = null;
        new GetTimeRequest(server.Address, headers, shared).PerformReliableRequest(response => answer = response);
        return answer;
    }

    /// <summary>
    /// A new spam checker each time, so that tries count together only where the same parameters
    /// are passed on.
    /// </summary>
    private static RequestBaseParams Shared(params int[] timeouts) => new(timeouts, new RequestSpamChecker(), new MainThreadLogger());
}

namespace Ostrel.Zelkor.Global;

/// <summary>Asks the game's own server and does not wait: answers come later, exactly one for each question.</summary>
public interface IRequestManager : IBean
{
    /// <summary>The answer comes on the main thread; at once when there is nobody to ask.</summary>
    void GetServerTimeRequest(Action<GetTimeResponse> callback, EventContextType contextType);

    /// <summary>Whether the server would let this game in.</summary>
    bool IsInitialized();
}

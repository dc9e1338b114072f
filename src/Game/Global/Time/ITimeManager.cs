namespace Ostrel.Zelkor.Global;

/// <summary>The device's clocks, the game's clock, and a time confirmed by the server for rewards that go by the calendar.</summary>
public interface ITimeManager : IBean, IEventController<TimeManagerEvent, TimeManagerEventParams>
{
    DateTime GetCurrentDateTime();

    /// <summary>Since 1970, by the device's clock.</summary>
    double GetCurrentUTCUnixMilliseconds();

    /// <summary>Whether a confirmed time is known.</summary>
    bool GetServerTime();
    bool GetServerTime(out DateTime dateTime);

    /// <summary>Game time in seconds; it does not run while the game is paused.</summary>
    float GetTime();
    float GetDeltaTime();
}

public abstract class TimeManagerEvent : BaseEvent;

public sealed class ServerTimeSyncEvent : TimeManagerEvent;

public readonly record struct TimeManagerEventParams(DateTime ServerTime);

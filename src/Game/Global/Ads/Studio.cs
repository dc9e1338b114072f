namespace Ostrel.Zelkor.Global;

/// <summary>A commercial that praises a place, and then shows how it really is there.</summary>
/// <param name="Hour">The hour with the best light, 0 to 24; null for a place without sky.</param>
/// <param name="Bed">The sound that is heard there all the time.</param>
public sealed record TvSpot(string Place, string Promise, string Truth, float? Hour, string Bed, string Tune, params Shot[] Shots);

/// <summary>Films the places of its scene for the station, wherever the player is.</summary>
public sealed class Studio : Behaviour
{
    private const int MostHeight = 1080;

    internal CutScene film = null!;
    internal TvSpot[] spots = [];

    private PictureTarget? target;
    private float? hourBefore;

    public int Count => spots.Length;

    /// <returns>What the camera sees from now on.</returns>
    public Picture Roll(TvSpot spot, Vector2 screen)
    {
        var size = screen * MathF.Min(1, MostHeight / screen.Y);
        target = new((int)size.X, (int)size.Y);
        (film.view.Target, film.shots, film.hour) = (target, spot.Shots, spot.Hour);
        hourBefore = spot.Hour is null ? null : World.Scenes.Find<SkyView>()?.Hour;
        film.Play();
        return Picture.Of(target);
    }

    public void Cut()
    {
        film.Stop();
        if (hourBefore is { } hour && World.Scenes.Find<SkyView>() is { } sky) sky.Hour = hour;
        hourBefore = null;
        target?.Release();
        target = null;
    }

    protected override void OnStart() => World.Scenes.Find<Station>()?.Join(this);
    protected override void OnCheck() => Require(film is not null && spots.Length > 0);
}

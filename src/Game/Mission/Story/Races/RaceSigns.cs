namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The signs of a race: at the next point, at the corner after it, and over the finish. If the player is too fast for a corner, its sign
/// tells him to brake.
/// </summary>
internal sealed class RaceSigns(QuestReferencesContainer game, RaceCourse course)
{
    /// <summary>Degrees by which the road turns at a corner.</summary>
    private const float Sharp = 40;

    /// <summary>Metres before and after a corner within which the road turns by that angle.</summary>
    public const float Bend = 25;

    /// <summary>Seconds between two beeps while the player is too fast.</summary>
    private const float Beeps = 0.35f;

    private const string BrakeKey = "Brake!";

    private readonly CornerPace atCorner = new();
    private readonly List<SceneObject> all = [];
    private SceneObject? next, after, turn, brake;
    private int cornerFrom = -1, corner = -1;
    private float? cornerTurn;
    private float beep;

    public bool IsTooFast => atCorner.IsTooFast;

    /// <param name="reach">Metres from the last point within which a racer has arrived.</param>
    public void Put(Template next, Template? after, Template? turn, Template? brake, Template finish, float reach)
    {
        this.next = Put(next, course.Points[0].Position);
        var line = course.GetLine(reach);
        Put(finish, line, Maths.LookRotation((course.Finish - line) with { Y = 0 }));
        (this.after, this.turn, this.brake) = (Put(after, course.Points[0].Position), Put(turn, course.Points[0].Position),
            Put(brake, course.Points[0].Position));
        this.brake?.IsActive = false;
    }

    public void Clear()
    {
        foreach (var sign in all)
            if (sign.IsAlive) game.PoolManagerInstance.ReturnToPool(sign);
        all.Clear();
    }

    public void MoveTo(int at) => next?.Transform.Position = course.Points[at].Position;

    /// <summary>Shows the point after the next one, because on the water there is no road to see.</summary>
    public void ShowPointAfter(int at)
    {
        var hasOne = at < course.Last;
        after?.IsActive = hasOne;
        turn?.IsActive = hasOne;
        if (!hasOne) return;
        var (here, there) = (course.Points[at].Position, course.Points[at + 1].Position);
        after?.Transform.Position = there;
        turn?.Transform.Position = here;
        turn?.Transform.Rotation = Maths.LookRotation(there - here);
    }

    /// <param name="passes">Metres from a point within which the player may pass it without having driven round its corner.</param>
    public void ShowCorner(int at, Vector3 place, float passes)
    {
        if (at == cornerFrom || at > corner && IsBefore(corner)) return;
        cornerFrom = at;
        while (at < course.Last && course.TurnAt(at, Bend) < Sharp) at++;
        // If one corner has several points, the sign stands at the one where the course turns most.
        while (at < course.Last && course.TurnAt(at + 1, Bend) > course.TurnAt(at, Bend)) at++;
        corner = at;
        cornerTurn = at < course.Last ? course.TurnAt(at, Bend) : null;
        turn?.IsActive = at < course.Last;
        foreach (var board in (ReadOnlySpan<SceneObject?>)[turn, brake])
        {
            board?.Transform.Position = course.Points[at].Position;
            if (at < course.Last) board?.Transform.Rotation = Maths.LookRotation(course.Along(at, Bend));
        }

        bool IsBefore(int index) => index > 0 && course.Points[index].Position - place is var way && way.Length() < passes
            && Vector3.Dot(way, Maths.Normalise(-course.Along(index, -Bend))) > CornerPace.TurnsIn;
    }

    /// <param name="size">The size of the word.</param>
    public void WarnOfCorner(Vector3 place, float size)
    {
        if (turn is null || brake is null) return;
        var wasTooFast = IsTooFast;
        if (cornerTurn is { } degrees) atCorner.Look(game.PlayerManagerInstance.GetPlayerVelocity(), turn.Transform.Position - place, degrees);
        else atCorner.Forget();
        (brake.IsActive, turn.IsActive) = (IsTooFast, !IsTooFast && cornerTurn is not null);
        if (!IsTooFast) return;
        if (!wasTooFast)
        {
            beep = 0;
            game.RaceResultsUiControllerInstance.Announce(game.LocalizationManager.Translate(BrakeKey), size);
        }
        if ((beep -= Time.Delta) > 0) return;
        beep = Beeps;
        Beep(game.SoundManager);
    }

    /// <summary>Several times as loud as in a menu, because it must be heard above the engine.</summary>
    public static void Beep(ISoundManager sounds) => sounds.SetVolume(sounds.Play(SoundType.MenuTabSelect, 0), 3.5f);

    private SceneObject? Put(Template? sign, Vector3 place, Quaternion? turned = null)
    {
        if (sign is null) return null;
        var put = game.PoolManagerInstance.GetFromPool(sign, place, turned ?? Quaternion.Identity);
        all.Add(put);
        return put;
    }
}

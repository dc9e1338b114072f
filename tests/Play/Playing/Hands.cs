namespace Ostrel.Zelkor.Play;

/// <summary>Holds keys and moves the mouse as a player does.</summary>
internal sealed class Hands(Game game)
{
    /// <summary>Degrees that the view turns for a pixel of the mouse.</summary>
    private const float PerPixel = 0.09f;

    private readonly HashSet<Keys> held = [];

    public void Press(Keys key, bool on = true)
    {
        if (on && held.Add(key)) game.Hold(key);
        else if (!on && held.Remove(key)) game.LetGo(key);
    }

    public void LetGo()
    {
        foreach (var key in held) game.LetGo(key);
        held.Clear();
    }

    public void Tap(Keys key, float seconds = 0.1f)
    {
        LetGo();
        game.Tap(key, seconds);
    }

    /// <summary>Moves the crosshair towards a place. How far it is off now, in degrees.</summary>
    public float Aim(Vector3 place)
    {
        var (from, sight) = game.Ask<ICameraManager>().GetShootRay();
        var (now, wanted) = (Maths.ToEuler(Maths.LookRotation(sight)), Maths.ToEuler(Maths.LookRotation(place - from)));
        Vector2 off = new(Maths.DeltaAngle(now.Y, wanted.Y), Maths.DeltaAngle(now.X, wanted.X));
        game.World.Part<Input>().Look(new Vector2(off.X, -off.Y) * 0.5f / PerPixel);
        return off.Length();
    }

    /// <summary>Turns the view to the right by this many degrees at once.</summary>
    public void Swing(float degrees) => game.World.Part<Input>().Look(new(degrees / PerPixel, 0));

    /// <summary>Turns the view towards a place, to the left or right only. How far it is off now, in degrees.</summary>
    public float Turn(Vector3 place)
    {
        var (ahead, way) = (game.Ask<ICameraManager>().GetGameCameraForward() with { Y = 0 }, (place - game.Ask<IPlayerManager>().GetPlayerPosition()) with { Y = 0 });
        var off = Maths.SignedAngle(ahead, way, Vector3.UnitY);
        game.World.Part<Input>().Look(new(Maths.Clamp(off, -30, 30) * 4, 0));
        return off;
    }
}

namespace Ostrel.Zelkor.Mission;

/// <summary>Lets the edge of the picture glow on the side from which the player was hurt.</summary>
public sealed class HarmEdges : Behaviour
{
    /// <summary>Seconds.</summary>
    private const float FadeTime = 1.2f;

    private readonly float[] shares = new float[4];

    /// <summary>The left, right, upper and lower edge. The upper one means harm from ahead, the lower one harm from behind.</summary>
    internal Element[] edges = [];

    public void PointTo(Vector3 way)
    {
        if (World.Scenes.Find<ICameraManager>() is not { } camera) return;
        var (ahead, there) = (Maths.Normalise(camera.GetGameCameraForward() with { Y = 0 }), Maths.Normalise(way with { Y = 0 }));
        var (aside, before) = (Vector3.Dot(there, Vector3.Cross(Vector3.UnitY, ahead)), Vector3.Dot(there, ahead));
        Glow(0, -aside);
        Glow(1, aside);
        Glow(2, before);
        Glow(3, -before);
    }

    public void Stop()
    {
        for (var i = 0; i < shares.Length; i++) Set(i, 0);
    }

    protected override void OnCheck() => Require(edges.Length == shares.Length);

    protected override void OnFrame()
    {
        for (var i = 0; i < shares.Length; i++)
            if (shares[i] > 0) Set(i, MathF.Max(0, shares[i] - Time.Delta / FadeTime));
    }

    private void Glow(int edge, float share)
    {
        if (share > shares[edge]) Set(edge, share);
    }

    private void Set(int edge, float share)
    {
        shares[edge] = share;
        edges[edge].Opacity(share).Show(share > 0);
    }
}

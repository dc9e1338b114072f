namespace Ostrel.Zelkor.Mission;

/// <summary>Keeps people from walking into each other and into the player.</summary>
public sealed partial class PedestrianManager
{
    /// <summary>Metres that people keep between each other.</summary>
    private const float
        WalkingRoom = 0.85f,
        StandingRoom = 0.7f,
        PlayersRoom = 1; // from the player

    /// <summary>How people step aside when somebody comes too near.</summary>
    private const float
        Haste = 6, // m/s for each metre that is missing
        FastestStep = 2.4f; // in m/s, at most

    /// <summary>How many times as fast people step aside for the player. Otherwise they would push him along.</summary>
    private const float Respect = 3;

    /// <summary>Metres to the player at which people stop walking towards him.</summary>
    private const float Touch = 0.7f;

    /// <summary>How people return to their post after they have stepped aside.</summary>
    private const float
        AtPost = 0.03f, // metres from it at which they are back
        Homesickness = 0.15f; // metres from it up to which the pull back grows; it must stay weaker than the player's push

    /// <summary>Metres of height. Somebody who stands higher is on a balcony and does not count.</summary>
    private const float SameGround = 1.2f;

    private readonly List<Vector3> places = [];
    private readonly Dictionary<int, IBaseNPCPresenter> acting = [];

    private void KeepApart(Vector3 player)
    {
        places.Clear();
        foreach (var pedestrian in managedPedestrians) places.Add(pedestrian.GetInstancePosition());
        npcManager.GetPresenters(acting);
        foreach (var (_, other) in acting) places.Add(other.GetTransform().Position);
        // People who stand also keep out of the line between player and camera.
        var eye = cameraManager.GetGameCameraPosition() with { Y = player.Y };
        for (var i = 0; i < managedPedestrians.Count; i++)
        {
            var pedestrian = managedPedestrians[i];
            ref var controller = ref pedestrian.Controller;
            controller.IsHeldByPlayer = controller.IsWalking && Vector3.DistanceSquared(places[i], player) < Touch * Touch
                && Vector3.Dot(player - places[i], controller.Forward) > 0;
            var step = Vector3.Zero;
            if (pedestrian.IsGuard)
            {
                if (pedestrian.Post is not { } post) continue;
                step = (post - places[i]) with { Y = 0 };
                var away = step.Length();
                if (away < AtPost && Vector3.DistanceSquared(places[i], player) > PlayersRoom * PlayersRoom) continue;
                if (away > Homesickness) step *= Homesickness / away;
            }
            var room = controller.IsWalking ? WalkingRoom : StandingRoom;
            for (var j = 0; j < places.Count; j++)
                if (j != i) step += Missing(places[i], places[j], room, controller.Right);
            step += Missing(places[i], controller.IsWalking || pedestrian.IsGuard ? player : NearestOn(player, eye, places[i]), PlayersRoom, controller.Right)
                * Respect;
            if (step == Vector3.Zero) continue;
            step *= Haste;
            if (step.Length() is > FastestStep and var fast) step *= FastestStep / fast;
            controller.GiveWay(step);
        }
    }

    private static Vector3 NearestOn(Vector3 from, Vector3 to, Vector3 place)
    {
        var way = to - from;
        return way == default ? from : from + way * Maths.Clamp01(Vector3.Dot(place - from, way) / way.LengthSquared());
    }

    /// <summary>The step that takes somebody away from another person who is too near, and past him, to the right if possible.</summary>
    private static Vector3 Missing(Vector3 here, Vector3 other, float room, Vector3 right)
    {
        var away = here - other;
        if (away.X * away.X + away.Z * away.Z >= room * room || MathF.Abs(away.Y) > SameGround) return default;
        away.Y = 0;
        var distance = away.Length();
        away = distance > 0.01f ? away / distance : right;
        var past = Vector3.Dot(away, right) > -0.2f ? right : -right;
        return (away + past * 0.6f) * (room - distance);
    }
}

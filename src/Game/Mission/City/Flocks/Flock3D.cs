/*
 * Takes a flock from rest into flight and leads it round the anchors of its resting place. It
 * rests until the player enters the scare area; TakeOff then gives the steered members their first
 * velocity, and Fly steers them in each later update. The centre is the position of the first
 * member. It decides when the next anchor is due, and FlockManager reads it to see whether the
 * flock has left the active sectors.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class Flock3D : BaseFlock
{
    private const float StrokeTime = 0.07f;

    internal Shape idleMesh = null!;

    /// <summary>One stroke of wings or fins, shown in turn.</summary>
    internal Shape[] runMesh = [];

    internal float checkNextAnchorDelay = 10;

    private Vector3 center;
    private float nextTimeCheckAnchor = -1;

    public override Vector3 FlockWorldCenter() => center;

    public override void Spawn(FlockSpawn spawnPlace)
    {
        controlledParticleSystem.Mesh = idleMesh;
        nextTimeCheckAnchor = Time.Now + checkNextAnchorDelay;
        base.Spawn(spawnPlace);
        // FlockManager may test the centre in the same frame, so it must already lie at the
        // resting place.
        center = spawnPlace.SpawnPositions.Count > 0 ? spawnPlace.SpawnPositions[0].Position : Vector3.Zero;
    }

    public override void Release()
    {
        base.Release();
        center = Vector3.Zero;
    }

    public override void UpdateProcess(Vector3 playerPosition, Vector3 playerVelocity)
    {
        if (CurrentState == FlockState.ReadyForSpawn) return;
        // Has to come first, because TakeOff and Fly read the first member.
        if (Members.Length == 0) Release();
        else if (CurrentState == FlockState.Run) Fly(playerPosition, playerVelocity);
        // The flock stays if its resting place names no others to fly to.
        else if (flockSpawn!.Anchors.Count > 0 && flockSpawn.InScareBound(playerPosition)) TakeOff(playerVelocity);
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(idleMesh is not null && runMesh.Length > 0);
    }

    private void TakeOff(Vector3 playerVelocity)
    {
        // The first place to visit lies right above or below the flock, so it sets off towards the second one.
        var aim = flockSpawn!.Anchors[(currentAnchorIndex + 1) % flockSpawn.Anchors.Count].GetWorldCenter();
        foreach (ref var member in Members)
        {
            // The flock starts faster than the player moves: at his 20 and a maxSpeed of 15 it
            // leaves with 35. Fly then draws it back towards maxSpeed.
            member.Velocity = Maths.Normalise(aim - member.Position) * (playerVelocity.Length() + maxSpeed);
            Face(ref member);
        }
        center = Members[0].Position;
        CurrentState = FlockState.Run;
    }

    private void Fly(Vector3 playerPosition, Vector3 playerVelocity)
    {
        // The shape changes every 0.07 seconds, so four shapes repeat after 0.28.
        controlledParticleSystem.Mesh = runMesh[(int)(Time.Now / StrokeTime) % runMesh.Length];
        var members = Members;
        var anchor = flockSpawn!.Anchors[currentAnchorIndex];
        // The delay counts from Spawn or the last change. The local anchor stays the old one for
        // this update; the new index counts from the next.
        if (nextTimeCheckAnchor < Time.Now && anchor.InBounds(center))
        {
            currentAnchorIndex = (currentAnchorIndex + 1) % flockSpawn.Anchors.Count;
            nextTimeCheckAnchor = Time.Now + checkNextAnchorDelay;
        }
        for (var i = 0; i < members.Length; i++)
        {
            ref var member = ref members[i];
            var wish = FlockingVelocity(members, i, playerPosition, playerVelocity);
            // Outside the anchor, the way back to its centre is added, so the pull grows with the
            // distance until the limit cuts it.
            if (!anchor.InBounds(member.Position)) wish = Clamp(wish + anchor.GetWorldCenter() - member.Position, maxSpeed);
            if (wish.LengthSquared() < minSpeed * minSpeed) wish = Maths.Normalise(wish) * minSpeed;
            // The share of the turn made in this frame: 0.02 seconds at a turnSpeed of 10 give
            // 0.2.
            member.Velocity = Maths.Lerp(member.Velocity, wish, Time.Delta * turnSpeed);
            Face(ref member);
        }
        center = members[0].Position;
    }
}

/*
 * Holds what flocks have in common: taking and freeing a resting place, emitting the members and
 * the steering rule. Spawn occupies the place and leads from ReadyForSpawn to Idle; Release undoes
 * both, so that the flock can be used again. A derived class decides in UpdateProcess when the
 * flock starts to run, and asks FlockingVelocity where each member should go. Positions and
 * velocities live in the particles themselves.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The members of a flock, each a particle. They keep close together without touching, and fly or swim the same way.</summary>
public abstract class BaseFlock : Behaviour, IFlock
{
    /// <summary>
    /// Each member looks at those before it, so the work grows with the square: 20 members make 190
    /// pairs. Particles beyond this number are emitted but not steered.
    /// </summary>
    private const int MostSteered = 20;

    internal FlockPrototype flockPrototype;
    internal ParticleView controlledParticleSystem = null!;
    internal RangedFloat startSize;

    /// <summary>How fast a member turns into a new direction.</summary>
    internal int turnSpeed = 10;

    internal int minSpeed = 6, maxSpeed = 15;
    internal float cohesionRadius = 7, cohesionPlayerRadius = 7, separationDistance = 5;
    internal float cohesionCoefficient = 1, alignmentCoefficient = 4, separationCoefficient = 10;

    private protected FlockSpawn? flockSpawn;
    private protected int currentAnchorIndex = -1;

    public FlockState CurrentState { get; private protected set; } = FlockState.ReadyForSpawn;
    public FlockPrototype Prototype => flockPrototype;

    /// <summary>The members that are steered.</summary>
    private protected Span<Particle> Members => controlledParticleSystem.Particles[..Math.Min(MostSteered, controlledParticleSystem.Particles.Length)];

    public abstract void UpdateProcess(Vector3 playerPosition, Vector3 playerVelocity);
    public abstract Vector3 FlockWorldCenter();

    public virtual void Spawn(FlockSpawn spawnPlace)
    {
        (currentAnchorIndex, flockSpawn, spawnPlace.Occupied) = (0, spawnPlace, true);
        for (var i = 0; i < spawnPlace.SpawnPositions.Count; i++)
        {
            var place = spawnPlace.SpawnPositions[i];
            controlledParticleSystem.Emit(place.Position, Vector3.Zero, float.PositiveInfinity);
            // The newest particle is last, so this reference has to be taken after Emit, and again
            // for each member.
            ref var member = ref controlledParticleSystem.Particles[^1];
            (member.Turn, member.Size) = (place.Euler, startSize.Random());
        }
        CurrentState = FlockState.Idle;
    }

    public virtual void Release()
    {
        controlledParticleSystem.Clear();
        // Null if the flock holds no place, so releasing a free flock does no harm to a place.
        if (flockSpawn is not null) flockSpawn.Occupied = false;
        (currentAnchorIndex, flockSpawn, CurrentState) = (-1, null, FlockState.ReadyForSpawn);
    }

    protected override void OnCheck()
    {
        Require(controlledParticleSystem is not null);
        Require(startSize.minValue > 0 && minSpeed <= maxSpeed);
    }

    /// <summary>
    /// A zero vector is never longer than the limit, so it is returned as it is and not normalised.
    /// </summary>
    private protected static Vector3 Clamp(Vector3 value, float length) =>
        value.LengthSquared() > length * length ? Vector3.Normalize(value) * length : value;

    private protected static void Face(ref Particle member)
    {
        // Slower than 0.1 (0.01 is its square), the direction means little, so the member keeps
        // its last turn.
        if (member.Velocity.LengthSquared() > 0.01f) member.Turn = Maths.ToEuler(Maths.LookRotation(member.Velocity));
    }

    /// <summary>The velocity that a member should have because of the members before it in the list, and of the player if he is near.</summary>
    private protected Vector3 FlockingVelocity(ReadOnlySpan<Particle> members, int index, Vector3 playerPosition, Vector3 playerVelocity)
    {
        var own = members[index].Position;
        var (places, velocities, apart) = (Vector3.Zero, Vector3.Zero, Vector3.Zero);
        var (near, tooNear) = (0, 0);
        // The first member has none before it. It heeds only the player, and the others line up
        // behind its lead.
        for (var i = 0; i < index; i++) Mind(members[i].Position, members[i].Velocity, cohesionRadius);
        Mind(playerPosition, playerVelocity, cohesionPlayerRadius);
        // Nobody is in reach. Going on would divide by zero.
        if (near == 0) return members[index].Velocity;
        var together = Clamp(places / near - own, maxSpeed) * cohesionCoefficient;
        // Each part is limited before its coefficient is applied, so the coefficients set how much
        // the parts weigh against each other. The sum is limited again below.
        var aside = tooNear > 0 ? Clamp(apart / tooNear, maxSpeed) * separationCoefficient : Vector3.Zero;
        var alike = Clamp(velocities / near, maxSpeed) * alignmentCoefficient;
        return Clamp(together + aside + alike, maxSpeed);

        void Mind(Vector3 place, Vector3 velocity, float radius)
        {
            var distance = Vector3.DistanceSquared(place, own);
            if (distance >= radius * radius) return;
            near++;
            places += place;
            velocities += velocity;
            // At exactly the same place there is no direction to move apart, and the division
            // below would fail.
            if (distance <= 0 || distance >= separationDistance * separationDistance) return;
            tooNear++;
            // The distance is squared, so the push has the length 1 / d: a neighbour 2 away adds
            // 0.5, one 4 away only 0.25.
            apart += (own - place) / distance;
        }
    }
}

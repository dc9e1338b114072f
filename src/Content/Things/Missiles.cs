/*
 * Defines the missiles as templates, each a model with a body, a collider and a projectile that
 * carries speed and explosion. Build makes that common base; Flying adds fire, light and smoke,
 * Falling adds gravity and an arc, and Shell adds a tracer. Of picks the template by ammunition
 * and throws an AuthoringException for an unknown kind. Just rocket ammunition also looks at the
 * weapon: the police tank is tested by its full name before the general ending "Gun", which would
 * match it as well.
 */
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>Things that are fired or thrown and take time to arrive.</summary>
internal static class Missiles
{
    /// <summary>
    /// Each pair is a distance along the axis and a radius, and a band is the surface between two
    /// neighbouring pairs. Five pairs give bands 0 to 3: the glowing tail, a steel collar, the long
    /// body and the brass nose.
    /// </summary>
    private static readonly Model warhead = Model.Make("warhead", s =>
        s.Lathe(V(0, 0, -0.36f), Vector3.UnitZ, 8, band => band switch { 0 => Glow(0xFFC25A), 1 => Steel, 2 => 0x6F7F55u, _ => Brass },
            (0, 0.045f), (0.07f, 0.068f), (0.15f, 0.078f), (0.51f, 0.078f), (0.75f, 0.010f)));

    private static readonly Model shell = Model.Make("shell", s =>
        s.Lathe(V(0, 0, -0.24f), Vector3.UnitZ, 8, band => band switch { 0 => Glow(0xFFE08A), 1 => Brass, _ => Glow(0xFFB347) },
            (0, 0.05f), (0.04f, 0.075f), (0.28f, 0.075f), (0.50f, 0.012f)));

    /// <summary>
    /// The pairs at 0.13 and 0.16 have the same radius. They are there to cut out band 2, the
    /// glowing ring around the body.
    /// </summary>
    private static readonly Model canister = Model.Make("canister", s =>
        s.Lathe(V(0, 0, -0.10f), Vector3.UnitZ, 8, band => band switch { 0 => Brass, 2 => Glow(0xFFC25A), _ => 0x6F7F55u },
            (0, 0.045f), (0.06f, 0.055f), (0.13f, 0.055f), (0.16f, 0.055f), (0.22f, 0.02f)));

    private static readonly Model gob = Model.Make("gob", s =>
        s.Lathe(V(0, 0, -0.12f), Vector3.UnitZ, 7, band => band < 2 ? Glow(0x9BE84A) : Glow(0x6BC44A),
            (0, 0.010f), (0.08f, 0.055f), (0.16f, 0.085f), (0.24f, 0.020f)));

    private static readonly Model dart = Model.Make("balloon dart", s =>
        s.Lathe(V(0, 0, -0.16f), Vector3.UnitZ, 8, band => band < 3 ? Glow(0xFF6AC8) : Steel, (0, 0.01f),
            (0.06f, 0.075f), (0.14f, 0.09f), (0.22f, 0.03f), (0.36f, 0.004f)));

    public static readonly Template Rocket = new("Rocket", o => Flying(o, warhead, new Rocket { speed = 24, type = ExplosionType.NPCLauncherRocket }));

    /// <summary>Spit is so slow that the player can step aside.</summary>
    public static readonly Template Spit = new("Spit", o => Build(o, gob, 0.08f,
        new Rocket { speed = 11, type = ExplosionType.AcidPuddle, voidZoneType = VoidZoneType.Acid, voidZoneRadius = 1.6f }));

    /// <summary>An invisible weapon in front of the mouth of characters who spit.</summary>
    public static readonly Template SpittingHand = new("Spitting hand", static o =>
    {
        // The muzzle lies a little above and in front of the hand's origin. Without a MeshView
        // there is nothing to draw.
        var palm = o.Add("Palm").At(0, 0.05f, 0.1f);
        palm.Add(new WeaponMuzzlePseudoTag());
        o.Add(new WeaponModelHelper { WeaponMuzzle = palm.Transform });
    });

    private static readonly Template fastRocket = new("Fast rocket",
        o => Flying(o, warhead, new Rocket { speed = 42, autoDestroyDelay = 8, type = ExplosionType.Rocket }));

    /// <summary>The shells of police tanks are weaker, so that a player on foot survives one that explodes beside him.</summary>
    private static readonly Template tankShell = Shell("Tank shell", ExplosionType.Rocket), policeShell = Shell("Police shell", ExplosionType.NPCLauncherRocket);

    /// <summary>
    /// Stronger forward than the thrown grenade but with the same upward force, so it leaves at a
    /// flatter angle. Neither sets an explosion type, so both keep the default of Grenade.
    /// </summary>
    private static readonly Template launchedGrenade = new("Launched grenade",
        o => Falling(o, canister, 0xFFE0B0, new Grenade { forwardForce = 30, upForce = 2.5f }));

    private static readonly Template thrownGrenade = new("Thrown grenade",
        o => Falling(o, Weapons.Grenade, 0xFFF3D0, new Grenade { forwardForce = 20, upForce = 2.5f }));

    private static readonly Template bottle = new("Burning bottle", o =>
    {
        // The burning puddle comes from the void zone settings, apart from the explosion itself;
        // its radius is 3.2.
        Falling(o, Weapons.PetrolBomb, 0xFF9A3A, new Grenade
        {
            forwardForce = 20, upForce = 2.5f, type = ExplosionType.IgnitionExplosion, voidZoneType = VoidZoneType.Fire, voidZoneRadius = 3.2f,
        });
        o.Add("Flame").Add(Flame(0.13f, 0.3f));
    });

    private static readonly Template balloon = new("Balloon dart",
        o => Build(o, dart, 0.09f, new Rocket { speed = 48, autoDestroyDelay = 3, type = ExplosionType.Aerostat }));

    /// <summary>The missile for a weapon of the player and its ammunition.</summary>
    public static Template Of(string weapon, string ammo) => ammo switch
    {
        "Ammo/Grenade" => thrownGrenade,
        "Ammo/Molotov" => bottle,
        "Ammo/LauncherGrenade" => launchedGrenade,
        "Ammo/Aerostats" => balloon,
        "Ammo/Rocket" => weapon == "Weapon/Vehicle/PoliceTankMainGun" ? policeShell : weapon.EndsWith("Gun", StringComparison.Ordinal) ? tankShell : fastRocket,
        _ => throw new AuthoringException($"{weapon}: nothing flies out of {ammo}"),
    };

    /// <summary>
    /// The two kinds of shell differ in name and explosion alone. At speed 85 a tracer of 0.16
    /// seconds is about 13.6 long.
    /// </summary>
    private static Template Shell(string name, ExplosionType type) => new(name, o =>
    {
        Build(o, shell, 0.08f, new Rocket { speed = 85, autoDestroyDelay = 5, type = type });
        o.Add("Tracer").Add(new TrailView { Seconds = 0.16f, Width = 0.12f, Spacing = 0.8f, Colour = new Colour(0xFFD79A, 0.8f), Shines = true });
    });

    private static void Flying(SceneObject o, Model model, Projectile projectile)
    {
        Build(o, model, 0.08f, projectile);
        // The warhead ends at z = -0.36, so the fire starts 0.06 behind it. Move this point if the
        // model changes its length.
        var tail = o.Add("Tail").At(0, 0, -0.42f);
        tail.Add(Flame(0.26f, 0.12f));
        // The glow lives 0.03 seconds, but at speed 42 a particle left in the world would already
        // lag by more than 1. IsLocal keeps it at the tail.
        tail.Add("Glow").Add(new ParticleView
        {
            Rate = 60, Lifetime = new(0.03f), Speed = default, Size = new(0.9f, 1.2f), IsLocal = true, Shines = true,
            Fading = Recipes.Fade((0, 0xFFC67A, 0.8f), (1, 0xFFC67A, 0.5f)),
        });
        tail.Add(new LightView { Colour = new(1, 0.7f, 0.4f), Range = 9, Brightness = 1.4f });
        tail.Add(new SmokeTrail());
    }

    /// <summary>
    /// Returns a new view for each call, since every object needs its own. With size 0.26 and life
    /// 0.12, particles measure 0.156 to 0.26 and live 0.06 to 0.12 seconds.
    /// </summary>
    private static ParticleView Flame(float size, float life) => new()
    {
        Rate = 70, Lifetime = new(life * 0.5f, life), Speed = new(0, 0.6f), Size = new(size * 0.6f, size), Mesh = Bits.Fireball, Growth = Recipes.Pop,
        Fading = Recipes.Fade((0, 0xFFF0B0, 1), (0.4f, 0xFFA82E, 1), (1, 0xE2501A, 1)),
    };

    /// <summary>A missile that falls. A line of light shows its arc.</summary>
    private static void Falling(SceneObject o, Model model, uint colour, Grenade grenade)
    {
        Build(o, model, 0.07f, grenade);
        // Has to follow Build, which adds the Body that Need looks up and sets its gravity to
        // false.
        o.Need<Body>().HasGravity = true;
        o.Add("Arc").Add(new TrailView { Seconds = 0.5f, Width = 0.11f, Spacing = 0.25f, Colour = new Colour(colour, 0.75f), Shines = true });
    }

    /// <summary>
    /// The projectile becomes part of the object, so callers create a new one inside their
    /// template's code instead of sharing one. It is added last, when body and collider are already
    /// there.
    /// </summary>
    private static void Build(SceneObject o, Model model, float radius, Projectile projectile)
    {
        o.Layer = GameLayers.Projectiles;
        o.Add(new MeshView { Shape = model.Shape });
        // At speed 85 a shell covers about 1.4 in a sixtieth of a second, far more than its radius
        // of 0.08. Continuous collision keeps it from jumping through a thin wall between two
        // steps.
        o.Add(new Body { Mass = 2, HasGravity = false, IsContinuous = true });
        o.Add(new SphereCollider { Radius = radius });
        o.Add(projectile);
    }
}

/// <summary>A trail of smoke, which stays in the air after the missile has disappeared.</summary>
internal sealed class SmokeTrail : Behaviour
{
    /// <summary>
    /// The smoke is an object of its own, not a child of the missile, so it can outlast the
    /// missile's being switched off. It waits for Play, and its rate depends on distance: 10 units
    /// of flight give about 14 puffs.
    /// </summary>
    private static readonly Template left = new("Smoke trail", o =>
    {
        o.Layer = GameLayers.Effects;
        o.Add(new ParticleView
        {
            PlaysAtOnce = false, RateByDistance = 1.4f, Lifetime = new(0.6f, 1.3f), Speed = new(0, 0.3f),
            Size = new(0.22f, 0.38f), Force = new(0.1f, 0.3f, 0), Drag = 0.6f,
            Spin = new(-40, 40), Mesh = Bits.Puff, Growth = Recipes.Spread,
            Fading = Recipes.Fade((0, 0xFFD9A0, 0.7f), (0.1f, 0xE8E2DC, 0.5f), (0.5f, 0xD9D2D0, 0.28f), (1, 0xC9C2C0, 0)),
        });
    });

    private ParticleView smoke = null!;

    protected override void OnCreate() => smoke = left.Create().Need<ParticleView>();

    protected override void OnEnable()
    {
        // The position comes first, so that the smoke starts at the missile and not where it was
        // left before.
        smoke.Transform.Position = Transform.Position;
        smoke.Play();
    }

    protected override void OnDisable()
    {
        // Stop, rather than destroying the smoke, lets the puffs already in the air fade out. The
        // smoke can be destroyed before the missile, hence the check.
        if (smoke.IsAlive) smoke.Stop();
    }

    /// <summary>
    /// Runs late in the frame, to follow the place the missile has reached by then.
    /// </summary>
    protected override void OnLateFrame() => smoke.Transform.Position = Transform.Position;

    protected override void OnDestroy()
    {
        // This component created the smoke and must remove it, or one object would be left behind
        // for each destroyed missile.
        if (smoke.IsAlive) smoke.Object.Destroy();
    }
}

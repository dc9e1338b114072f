/*
 * Plays fights of a minute at places built from blocks or found in the city, and fails when too
 * much of that time the view, the crowding or the player's fading is bad. Fight places the player,
 * has Enter set the opponents, then repeats Steer, a tenth of a second of game and Measure.
 * Measure adds to named totals and counts its samples, and AtMost compares the quotient with a
 * limit, so it has to come last. Two further tests skip Fight and watch the camera directly while
 * the player turns or changes his target.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>
/// Twelve fights, each where there is something in the way: from beginning to end one sees the player, whom he fights and where he
/// aims, and nobody stands in anybody.
/// </summary>
public sealed class RoomTests(Xunit.Abstractions.ITestOutputHelper output) : StickPlay
{
    private const string Fists = "NPC/DefaultNPC", Guns = "NPC/Mafia1,NPC/Mafia2";

    /// <summary>Metres up to its middle, and from there to the end of the thickest hair that he can have.</summary>
    private const float Head = 1.62f, HeadWithHair = 0.2f;

    /// <summary>
    /// Build's blocks take X and Z from here, and except on the stairs the player starts exactly on
    /// it.
    /// </summary>
    private static readonly Vector3 field = new(-525, 0.2f, -1222);

    /// <summary>
    /// Ids stay in the list for the whole fight, so Steer and Measure ask each time who is still
    /// all right.
    /// </summary>
    private readonly List<int> foes = [];
    /// <summary>
    /// Totals by the name of the measure. That name is all that ties Add to AtMost: one that was
    /// never added reads as 0 and passes.
    /// </summary>
    private readonly Dictionary<string, float> sums = [];
    /// <summary>
    /// Refilled at each sample, and used twice there: for distances, and as the bodies that may
    /// block the view.
    /// </summary>
    private readonly List<Vector3> spots = [];
    private readonly Dictionary<int, IBaseNPCPresenter> walkers = [];
    private INPCManager people = null!;
    private int moments;
    private bool turns;

    /// <summary>
    /// Build has no case for "open", which leaves the field bare. xUnit makes a new object for each
    /// row, so totals and ids start empty.
    /// </summary>
    [Theory]
    [InlineData("open", 1, Fists)]
    [InlineData("open", 8, Fists)]
    [InlineData("open", 8, Guns)]
    [InlineData("wall", 3, Fists)]
    [InlineData("wall", 1, Guns)]
    [InlineData("awning", 3, Fists)]
    [InlineData("arcade", 3, Fists)]
    [InlineData("arcade", 3, Guns)]
    [InlineData("alley", 3, Fists)]
    [InlineData("alley", 8, Fists)]
    [InlineData("cars", 3, Guns)]
    [InlineData("cars", 8, Fists)]
    [InlineData("stairs", 3, Fists)]
    [InlineData("open", 8, "NPC/Police1Normal")]
    public void One_sees_whom_one_fights(string place, int count, string types)
    {
        game.SendEverybodyHome();
        Fight(place, count, types, place == "cars" ? BesideCars() : Build(place));
    }

    /// <summary>
    /// Here the city itself is in the way. The player starts at the footway point nearest to the
    /// view's eye, 0.3 m up, and looks along the view with its slope taken out. He waits 12 seconds
    /// instead of 2 before the fight.
    /// </summary>
    [Theory, Trait("Length", "Long")]
    [InlineData("home"), InlineData("market-square"), InlineData("promenade"), InlineData("liberty-square"), InlineData("harbour")]
    [InlineData("old-town"), InlineData("sunset"), InlineData("centre"), InlineData("marina"), InlineData("park")]
    public void So_one_does_among_passers_by(string place)
    {
        var ways = TownGrowth.Town.Networks;
        var view = CityView.All.First(one => one.Name.StartsWith(place)).InStreet(ways);
        Fight(place, 3, Fists, (ways.Foot[ways.NearestFoot(view.Eye)].Place + Vector3.UnitY * 0.3f, Maths.Normalise((view.Target - view.Eye) with { Y = 0 })), wait: 12);
    }

    /// <param name="aside">Metres nearer to the wall on the right.</param>
    [Theory]
    [InlineData("wall", 0.2f), InlineData("arcade", 1.4f), InlineData("alley", 0)]
    public void Turning_round_with_the_gun_up_he_looks_past_himself(string place, float aside)
    {
        game.SendEverybodyHome();
        var (at, ahead) = Build(place);
        // The near face of the wall is 0.6 m from the field's middle in "wall" and 1.8 m in
        // "arcade", so 0.2 and 1.4 both leave 0.4 m. In the alley he stays in the middle, 1 m from
        // either side.
        player.TeleportPlayer(at + Vector3.UnitX * aside, Maths.LookRotation(ahead), true);
        game.Run(1);
        var inventory = game.Ask<IInventoryManager>();
        inventory.ReplaceWeapon(inventory.GetEquippedWeapons().FindIndex(static weapon => weapon.WeaponType == WeaponType.Range));
        Press(InputType.Aim, 1);
        game.Run(1);
        // The stick is never let go again, so he keeps turning through all 900 frames below.
        Press(InputType.Horizontal, 40 / Controls.FastestTurn);
        var (covered, gone, longest) = (0, 0, 0);
        for (var i = 0; i < 900; i++)
        {
            game.Frame();
            var (eye, sight) = (camera.GetGameCameraPosition(), camera.GetGameCameraForward());
            // Counts frames in a row and starts again at the first clear one, so that many short
            // crossings do not add up to a long one.
            covered = CoversCrosshair(eye, sight) ? covered + 1 : 0;
            longest = Math.Max(longest, covered);
            // The point lies 1.4 m up and 0.4 m before him in the direction of sight. Unlike the
            // crosshair it allows no exception: a single frame without it fails the test.
            if (!camera.IsInCameraFrustrum(At + new Vector3(0, 1.4f, 0) + Maths.Normalise(sight with { Y = 0 }) * 0.4f)) gone++;
        }
        // The view may cross behind him from one shoulder to the other.
        Assert.True(longest < 10 && gone == 0, $"His head covers the crosshair for {longest * Clock.Step:0.0} s, and for {gone * Clock.Step:0.0} s one sees nothing of him.");
    }

    /// <param name="aside">Metres nearer to the wall behind him.</param>
    [Theory, InlineData(0), InlineData(-0.5f)]
    public void Who_aims_at_one_after_the_other_looks_over_the_same_shoulder(float aside)
    {
        game.SendEverybodyHome();
        // The house's face is 0.6 m behind him, for he looks along -X. With -0.5 he stands 1.1 m
        // away from it.
        var (at, _) = Build("house");
        player.TeleportPlayer(at + Vector3.UnitX * aside, Maths.LookRotation(-Vector3.UnitX), true);
        game.Run(1);
        var inventory = game.Ask<IInventoryManager>();
        inventory.ReplaceWeapon(inventory.GetEquippedWeapons().FindIndex(static weapon => weapon.WeaponType == WeaponType.Range));
        Press(InputType.Aim, 1);
        game.Run(1);
        var (side, changes) = (0f, 0);
        // Sixteen seconds in steps of 0.1 s. i / 20 % 2 changes every 20 steps, so every two
        // seconds he has to swing by 110 degrees to a point 10 m away on the other side.
        for (var i = 0; i < 160; i++)
        {
            LeadTo(At + Vector3.Transform(-Vector3.UnitX, Maths.Euler(0, i / 20 % 2 == 0 ? 55 : -55, 0)) * 10 + Vector3.UnitY, haste: 4);
            game.Run(0.1f);
            // How far the camera is to the right of him, negative for the left. Within 0.2 m it is
            // behind him and belongs to neither shoulder, so such a step is passed over and the
            // last clear side is kept.
            var now = Vector3.Dot(camera.GetGameCameraPosition() - At, camera.GetGameCameraTransform().Right);
            if (MathF.Abs(now) < 0.2f) continue;
            // The product is negative when the sign has changed. side starts at 0, so the first
            // clear side does not count as a change.
            if (now * side < 0) changes++;
            side = now;
        }
        Assert.Equal(0, changes);
    }

    /// <summary>A minute of it, for one moment tells little.</summary>
    private void Fight(string place, int count, string types, (Vector3 At, Vector3 Ahead) where, float wait = 2)
    {
        // Enter, Steer and Measure all use this field, so it has to be set before they are called.
        people = game.Ask<INPCManager>();
        var (at, ahead) = where;
        player.TeleportPlayer(at, Maths.LookRotation(ahead), true);
        game.Run(wait);
        // Beside the cars the ground is left as it is, because the parked car is the very thing
        // that should be in the way.
        if (place != "cars") game.ClearGround(At, 14);
        // Without this a lost fight could end the minute early.
        player.FreezeHp(true);
        var keeper = game.World.Scenes.Find(SceneNames.Mission)!.Find<NpcMaintainer>()!;
        (keeper.MaxActiveNpc, keeper.ExcessPercent) = (12, 0);
        // Only the exact list in Guns gives the player a gun. Against the police he uses his
        // fists.
        var withGun = types == Guns;
        if (withGun)
        {
            var inventory = game.Ask<IInventoryManager>();
            inventory.ReplaceWeapon(inventory.GetEquippedWeapons().FindIndex(static weapon => weapon.WeaponType == WeaponType.Range));
            inventory.ToggleInfinityAmmo(true);
        }
        // Narrow places get their opponents in a row. By a wall or under an awning the fan is
        // turned by 60 or 90 degrees, since one side is built up.
        Enter(types.Split(','), count, at, ahead, inRow: place is "alley" or "arcade" or "stairs", middle: place switch { "wall" => -60, "awning" => -90, _ => 0 });
        game.Show($"{place}-{count}-{(withGun ? "guns" : "fists")} 000");
        // Five seconds for the opponents to come near. They are steered but not measured, so the
        // approach does not water down the averages.
        for (var i = 0; i < 50; i++)
        {
            Steer(withGun);
            game.Run(0.1f);
        }
        game.Film($"{place}-{count}-{(withGun ? "guns" : "fists")}", 2.5f);
        // About 600 samples, so a limit of 0.02 allows some 12 of them, or 1.2 seconds.
        for (var left = 60f; left > 0; left -= 0.1f)
        {
            Steer(withGun);
            game.Run(0.1f);
            Measure(withGun);
        }
        output.WriteLine($"ROOM {place}, {count} with {(withGun ? "guns" : "fists")}: " + string.Join(", ", sums.Select(one => $"{one.Key} {one.Value / moments:0.00}")));
        // For yes-or-no measures the quotient is a share of the time, for the others an average
        // number: 2 here means two opponents near him on average. Measures without a limit are
        // only printed above.
        AtMost("within 1.6 m", 2);
        AtMost("more than 2 act", 0.25f);
        AtMost("pairs under 0.5 m", 0.1f);
        AtMost("player hidden", 0.1f);
        AtMost("opponent hidden", 0.3f);
        AtMost("own head on the crosshair", 0.02f);
        // A second of the minute, when he steps back against a shop front.
        AtMost("player fades", 0.02f);
        AtMost("walkers within 2.5 m", 0.3f);
    }

    /// <summary>
    /// Divides by all samples, also for a measure that was not added in each of them.
    /// </summary>
    private void AtMost(string what, float most) => Assert.True(sums.GetValueOrDefault(what) / moments <= most, $"{what}: {sums.GetValueOrDefault(what) / moments:0.00}, at most {most}");

    private void Add(string what, float value) => sums[what] = sums.GetValueOrDefault(what) + value;

    private void Measure(bool withGun)
    {
        moments++;
        spots.Clear();
        var acts = 0;
        foreach (var id in foes)
        {
            // Whoever is no longer all right, or has no body, neither crowds nor hides anybody.
            if (!people.IsNPCAllRight(id) || people.GetTargetTransform(id) is not { } body) continue;
            spots.Add(body.Position);
            // The state's name is compared as text, so renaming "Strike" or "Fire" in the
            // behaviour would silently make this count 0.
            if (((NPCManager)people).Find(id)?.BehaviourController.CurrentState?.Name is "Strike" or "Fire") acts++;
        }
        Add("within 1.6 m", spots.Count(spot => ((spot - At) with { Y = 0 }).Length() < 1.6f));
        Add("more than 2 act", acts > 2 ? 1 : 0);
        // b stays below a, so each pair is counted once: three opponents in one spot give 3.
        var close = 0;
        for (var a = 0; a < spots.Count; a++)
            for (var b = 0; b < a; b++)
                if (Vector3.Distance(spots[a], spots[b]) < 0.5f) close++;
        Add("pairs under 0.5 m", close);
        var (eye, sight) = (camera.GetGameCameraPosition(), camera.GetGameCameraForward());
        game.Ask<IPedestrianManager>().GetPresenters(walkers);
        Add("walkers within 2.5 m", walkers.Values.Count(one => Vector3.Distance(one.GetTransform().Position, At) < 2.5f));
        // Two visible parts of five are enough to count as seen. The opponents are the bodies that
        // may hide him.
        Add("player hidden", Seen(eye, At, spots) >= 2 ? 0 : 1);
        Add("player fades", player.GetCurrentPlayerPresenter().GetTransform().Object.Find<SkinView>() is { Opacity: < 1 } ? 1 : 0);
        if (withGun) Add("own head on the crosshair", CoversCrosshair(eye, sight) ? 1 : 0);
        Add("lens under 1.2 m", Vector3.Distance(eye, At + Vector3.UnitY * Head) < 1.2f ? 1 : 0);
        Add("chest at", camera.WorldToViewportPoint(At + new Vector3(0, 1.2f, 0)).Y);
        // MinBy throws on an empty list of vectors. Samples with nobody left therefore add nothing
        // to the last two measures, but still count in the divisor.
        if (spots.Count == 0) return;
        var nearest = spots.MinBy(spot => Vector3.DistanceSquared(spot, At));
        Add("nearest", Vector3.Distance(nearest, At));
        // An opponent with a gun may be hidden by a pillar, but not by the player's own back.
        // Of several who shoot from afar, the nearest is no more important than the others.
        var isFromAfar = withGun || Vector3.Distance(nearest, At) > 5;
        // With fists and the nearest within 5 m, that one has to be seen. Otherwise it is enough
        // to see any of them.
        Add("opponent hidden", (isFromAfar ? spots.Exists(IsSeen) : IsSeen(nearest)) ? 0 : 1);

        // The foe himself is taken out of the bodies, or the end of the line would lie inside him
        // and he would hide himself. The player is put in, since his back may be in the way.
        bool IsSeen(Vector3 foe) => Seen(eye, foe, [.. spots.Where(spot => spot != foe), At], pastWalls: withGun) >= 2;
    }

    private bool CoversCrosshair(Vector3 eye, Vector3 sight)
    {
        // The head is taken as a ball of 0.2 m. From the angle between the sight and its middle
        // goes the angle that its radius fills, and less than 2 degrees must remain. At 1 m the
        // radius fills 11.5 degrees, so the head covers the crosshair within 13.5. Min keeps Asin
        // defined when the eye is inside the ball.
        var head = At + Vector3.UnitY * Head - eye;
        return Maths.Angle(sight, head) - MathF.Asin(MathF.Min(1, HeadWithHair / head.Length())) * Maths.ToDegrees < 2;
    }

    /// <summary>How many of five parts of somebody can be seen past the others.</summary>
    private int Seen(Vector3 eye, Vector3 who, List<Vector3> others, bool pastWalls = false)
    {
        // The shoulders are set off along the camera's right, so they stand to both sides of him
        // as seen from the lens, whichever way he faces.
        var aside = camera.GetGameCameraTransform().Right * 0.22f;
        Vector3[] parts = [new(0, 1.65f, 0), new(0, 1.3f, 0), new Vector3(0, 1.35f, 0) + aside, new Vector3(0, 1.35f, 0) - aside, new(0, 0.9f, 0)];
        // The ray looks for the city and props only. People are left to Hidden, which knows them
        // as simple shapes.
        return parts.Count(part => camera.IsInCameraFrustrum(who + part) && !Hidden(eye, who + part, others)
            && (pastWalls || !Physics.Ray(eye, Maths.Normalise(who + part - eye), Vector3.Distance(eye, who + part), out _, GameLayers.City | GameLayers.Props)));
    }

    private static bool Hidden(Vector3 eye, Vector3 what, List<Vector3> bodies)
    {
        // Walks along the line in 40 steps, 0.1 m each over 4 m, and stops one step short of the
        // end. A body is an upright cylinder of 0.24 m radius and 1.75 m height standing on its
        // position.
        for (var i = 0; i < 40; i++)
        {
            var point = Maths.Lerp(eye, what, i / 40f);
            foreach (var body in bodies)
                if (((body - point) with { Y = 0 }).Length() < 0.24f && point.Y > body.Y && point.Y < body.Y + 1.75f) return true;
        }
        return false;
    }

    private void Enter(string[] types, int count, Vector3 at, Vector3 ahead, bool inRow, float middle)
    {
        for (var i = 0; i < count; i++)
        {
            // In a row five stand ahead at 5, 6.2, 7.4, 8.6 and 9.8 m, and from the sixth on they
            // stand behind, at 5 m and farther. The fan puts 18 degrees between neighbours and
            // goes round 9, 11 and 13 m: three stand at -18, 0 and 18 degrees from its middle.
            var spot = inRow ? at + ahead * (i < 5 ? 5 + i * 1.2f : -5 - (i - 5) * 1.2f) : at + Vector3.Transform(ahead, Maths.Euler(0, middle + (i - (count - 1) / 2f) * 18, 0)) * (9 + i % 3 * 2);
            // Moves the fan to ground where one can walk, or keeps the spot if none is found
            // within 8 m. A row keeps its exact places between the blocks.
            if (!inRow && Navigation.Nearest(CityScene.Walker, spot, 8, out var free)) spot = free;
            var id = people.SpawnSmartNPC(types[i % types.Length], spot + Vector3.UnitY * 0.1f, Maths.LookRotation((at - spot) with { Y = 0 }));
            foes.Add(id);
            // So much health that nobody falls and the number of opponents lasts the minute.
            people.SetNPCCurrentHP(id, 1000000);
            // A hit of 1 in the player's name gives each a reason to fight him.
            game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = player.GetPlayerID(), Damage = 1, DamageType = DamageType.Bullet, HitPos = spot + Vector3.UnitY, HitDir = ahead });
        }
    }

    /// <summary>Turns to the nearest and hits him, as somebody does who has played for ten minutes.</summary>
    private void Steer(bool withGun)
    {
        // DefaultIfEmpty yields 0 when nobody is left, and 0 then means no target. The inner test
        // for 0 keeps MinBy from asking for the body of such an id.
        var target = foes.Where(id => people.IsNPCAllRight(id) && people.GetTargetTransform(id) is not null).DefaultIfEmpty().MinBy(id => id == 0 ? 0 : Vector3.DistanceSquared(people.GetTargetTransform(id)!.Position, At));
        Press(InputType.Aim, withGun ? 1 : 0);
        if (target == 0)
        {
            Press(InputType.Horizontal, 0);
            Press(InputType.Shoot, 0);
            return;
        }
        var place = people.GetTargetTransform(target)!.Position;
        if (withGun) LeadTo(place + 1.2f * Vector3.UnitY, haste: 4);
        else
        {
            // In a fight by hand a player looks round only for opponents whom he does not see.
            var way = WayTo(place);
            // The angle from straight ahead: 0 when X is 0 and Y positive.
            var off = MathF.Atan2(way.X, way.Y) * Maths.ToDegrees;
            // Starts to turn above 45 degrees and goes on until 20. At 30 degrees he therefore
            // keeps turning if he already was, and otherwise stays, which prevents jerking about
            // one limit.
            turns = MathF.Abs(off) > (turns ? 20 : 45);
            Press(InputType.Horizontal, turns ? -off * 4 / Controls.FastestTurn : 0);
        }
        Press(InputType.Shoot, withGun || Vector3.Distance(place, At) < 3f ? 1 : 0);
    }

    private (Vector3 At, Vector3 Ahead) BesideCars()
    {
        var ways = TownGrowth.Town.Networks;
        var view = CityView.All.First(static one => one.Name.StartsWith("sunset")).InStreet(ways);
        // The parked car nearest to the view's eye. He is put 1.7 m to its side and looks along
        // its length.
        var car = game.World.Scenes.Find<StandingCarHelper>()!.cars.MinBy(car => Vector3.DistanceSquared(car.Position, view.Eye))!;
        return (car.Position + Vector3.Transform(new(1.7f, 0.3f, 0), car.Rotation), Vector3.Transform(Vector3.UnitZ, car.Rotation));
    }

    private (Vector3 At, Vector3 Ahead) Build(string place)
    {
        // Offsets are metres from the field, and long walls run along Z, the way he looks. The
        // alley leaves 2 m between its walls. The arcade has its ceiling at 3 m and a pillar every
        // 4 m.
        switch (place)
        {
            case "wall":
                Block(new(1.1f, 3, 0), new(1, 6, 40));
                break;
            case "house":
                Block(new(5.6f, 5, 0), new(10, 10, 40));
                break;
            case "awning":
                Block(new(1.1f, 3, 0), new(1, 6, 40));
                Block(new(-0.2f, 2.75f, 0), new(1.8f, 0.2f, 40));
                break;
            case "arcade":
                Block(new(2.3f, 3, 0), new(1, 6, 40));
                Block(new(0, 3.3f, 0), new(5, 0.6f, 40));
                for (var z = -18; z <= 18; z += 4) Block(new(-1.9f, 1.5f, z), new(0.6f, 3, 0.6f));
                break;
            case "alley":
                Block(new(4, 3, 0), new(6, 6, 40));
                Block(new(-4, 3, 0), new(6, 6, 40));
                break;
            case "stairs":
                // Each step is a block from the ground up, 0.16 m higher and starting 0.35 m later
                // than the one before, and all end at 9 m. The twelfth is 1.92 m high.
                for (var i = 0; i < 12; i++) Block(new(0, 0.08f * (i + 1), 2 + i * 0.35f + (7 - i * 0.35f) / 2), new(5, 0.16f * (i + 1), 7 - i * 0.35f));
                Block(new(-3, 1.2f, 4), new(1, 2.6f, 8));
                // Above the fourth step, whose top is at 0.64 m, looking down the stairs.
                return (field + Vector3.UnitZ * 3.2f + Vector3.UnitY * 0.9f, -Vector3.UnitZ);
        }
        return (field, Vector3.UnitZ);
    }

    private void Block(Vector3 offset, Vector3 size) => game.World.Scenes.Find(SceneNames.Mission)!.Add("House", o =>
    {
        // Y is taken as it is and not from the field, so a block 6 m high with its middle at 3
        // stands on 0. The City layer lets Seen's ray find it.
        o.At(field.X + offset.X, offset.Y, field.Z + offset.Z).Layer = GameLayers.City;
        o.Add(new BoxCollider { Size = size });
        var mesh = new Mesh();
        mesh.Box(-size / 2, size / 2, Mesh.Rgb(0xC9A88C, 255));
        o.Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
    });
}

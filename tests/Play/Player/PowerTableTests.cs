/*
 * Tries six powers on seven kinds of target and writes a table of how far and how high each was
 * moved and whether it lives. For each pair the test brings the player back, sets down a fresh
 * target at the distance that suits the power, and lets Try use the power and watch for 150
 * frames. The slots are shared: Kick, Rope and Telekinesis keep theirs, while the laser borrows
 * slot 2 and the drone slot 3. A power that must move its target fails the test if it does not.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Every power is tried on everything that stands, drives or walks in the city.</summary>
public sealed class PowerTableTests(ITestOutputHelper output) : PowerPlay
{
    /// <summary>
    /// Says how many bins the search in Bin passes over, and grows with each call.
    /// </summary>
    private int bins;

    private static readonly string[] powers = ["Kick", "Rope", "Telekinesis", "Balloon", "EyeLaser", "Drone"];

    [Fact, Trait("Length", "Long")]
    public void Everything_answers_to_every_power()
    {
        (string Name, float Near, float High, Func<float, int> Place)[] targets =
        [
            ("person", 1.2f, 0, away => Person(0, away)),
            ("car", 1.9f, 0.8f, away => Car(0, away)),
            ("motorbike", 1.3f, 0.9f, away => Car(0, away, "Vehicle/Moto/Sport")),
            ("tank", 2.6f, 1.2f, away => Special(0, away, "Vehicle/Special/Tank")),
            ("bin", 1.1f, 0.5f, Bin),
            ("robot car", 1.6f, 0, away => game.Ask<ITransformerManager>().SpawnTransformRobot("Transformer/TransformerCivilian", Field + new Vector3(0, 0.1f, away), Maths.Euler(0, 180, 0))),
            ("boss", 2, 1, away => game.Ask<IBossManager>().SpawnBoss("Boss/Transformer", Field + new Vector3(0, 0.1f, away), Maths.Euler(0, 180, 0))),
        ];
        player.FreezeHp(true);
        Equip("Kick", 0);
        Equip("Rope", 1);
        Equip("Telekinesis", 2);
        output.WriteLine($"{"",-11}{string.Join("", powers.Select(static power => $"{power,-26}"))}");
        foreach (var target in targets)
        {
            var line = $"{target.Name,-11}";
            // The wreck of the last vehicle lies there for up to 19 s, and the rope would catch it.
            game.Run(19);
            foreach (var power in powers)
            {
                if (power == "EyeLaser") Equip("EyeLaser", 2);
                // The drone is worn for its own turn only; otherwise another power fills the slot,
                // so that it cannot add to the harm of the rest.
                Equip(power == "Drone" ? "Drone" : "WallClimbing", 3);
                // Bins stand elsewhere in the city, so the try before may have left him far from
                // the field.
                var wasAway = Vector3.Distance(At, Field) > 100;
                player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
                // The place wakes up first.
                if (wasAway) game.Run(2);
                Until<IDefaultPlayerActor>(within: 6, "Getting up");
                player.AddStamina(500);
                // The target comes after the teleport, because for a bin the player is moved to it
                // and not the other way round.
                var id = target.Place(power switch { "Kick" => target.Near, "Rope" => 14, "Telekinesis" => 7, _ => 8 });
                game.Run(power == "Drone" ? 1.5f : 0.4f);
                var (off, up, lives) = Try(power, id, target.High, target.Name);
                line += $"{$"{off,4:0.0} m off, {up,4:0.0} up{(lives ? "" : ", dead")}",-26}";
                // Robots and bosses are only hurt by them.
                if (power is not ("EyeLaser" or "Drone") && target.Name is not ("robot car" or "boss")) Assert.True(off + up > 1, $"{power} left the {target.Name} where it was.");
                Remove(id);
                // Gives slot 2 back, as the next target needs Telekinesis there again.
                if (power == "EyeLaser") Equip("Telekinesis", 2);
                game.Run(0.3f);
            }
            output.WriteLine(line);
        }
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems.Distinct().Take(5)));
    }

    private (float Off, float Up, bool Lives) Try(string power, int id, float high, string name)
    {
        var start = Where(id) ?? throw new InvalidOperationException($"No {name} came.");
        // If the target vanishes, the aim stays at the place where it was first seen.
        AimAt(id, () => (Where(id) ?? start) + Vector3.UnitY * high);
        start = (Where(id) ?? start) + Vector3.UnitY * high;
        var (farthest, highest) = (0f, 0f);
        // The keys follow the slots that the test has filled. The balloon has no key; it is tied
        // on directly at the target's place.
        var key = power switch { "Kick" => InputType.Ability1, "Rope" => InputType.Ability2, "Drone" => InputType.Shoot, _ => InputType.Ability3 };
        if (power == "Balloon") dialer.Dial<IAerostatAttacherManager>(id).AttachAerostat(id, start);
        else Press(key);
        for (var step = 0; step < 150; step++)
        {
            game.Frame();
            // Kick, rope and telekinesis get a press of about ten frames, while laser and drone
            // keep their key down to the end.
            if (step == 10 && power is "Kick" or "Rope" or "Telekinesis") Press(key, 0);
            // Between frames 21 and 49 a slight push of the stick moves the aim, and what he holds
            // is meant to go with it.
            if (power == "Telekinesis") Press(InputType.Vertical, step is > 20 and < 50 ? -0.003f : 0);
            if (step == 45) game.Show($"{name} {power}");
            // A target that is gone keeps the farthest and highest values reached so far.
            if (Where(id) is not { } now) continue;
            (farthest, highest) = (MathF.Max(farthest, ((now - start) with { Y = 0 }).Length()), MathF.Max(highest, now.Y + high - start.Y));
        }
        Press(key, 0);
        // After a short press telekinesis goes on holding, so another tap is needed to let the
        // target go.
        if (power == "Telekinesis") Tap(key);
        Press(InputType.Vertical, 0);
        // A bin has no life to ask about and counts as living.
        return (farthest, highest, name == "bin" || dialer.Dial<IHitReceiverManager>(id).IsHitTargetLivelyAndNotDead(id, start, Vector3.UnitZ));
    }

    /// <summary>One that has not been knocked over yet, with some room before it.</summary>
    private int Bin(float away)
    {
        const float Room = 3;
        // The first call skips 3 bins, the second 6, the third 9, to get away from those already
        // used. The spot 3 m before the bin must be free, as he may have to stand there.
        var bin = game.World.Scenes.Find(SceneNames.PortMarisol)!.FindAll<PseudoDynamicObject>(inactive: true).Where(static one => one.Object.Name == nameof(Piece.Bin))
            .Skip(bins += 3).First(static one => TownGrowth.Ground.FreeNear(one.Transform.Position.X, one.Transform.Position.Z + Room, 0.3f, 0.1f) is not null);
        // He stands at most 3 m away, so the rope's 14 m become 3 m here, and 180 degrees turn him
        // towards the bin.
        player.TeleportPlayer(bin.Transform.Position + new Vector3(0, 0.1f, MathF.Min(away, Room)), Maths.Euler(0, 180, 0), isForceTeleport: true);
        game.Run(2);
        return bin.ID;
    }
}

/*
 * Takes each vehicle in the database in turn through the same trial: get in, check the radio, go
 * ahead, turn, stop or descend, and get out. Ships start at sea, all others on the runway, and the
 * keys depend on whether the vehicle drives or flies. Faults are gathered in a list and asserted
 * at the end, so one broken vehicle does not hide the others.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>All that can be driven, sailed, flown or walked in: taken with F, tried with the usual keys, and left with F.</summary>
public sealed class EveryRideTests(ITestOutputHelper output) : CityPlay
{
    private static readonly Vector3 runway = new(-560, 0.2f, -1214), sea = new(290, -2, 1000);

    [Fact, Trait("Length", "Long")]
    public void Is_entered_driven_and_left()
    {
        var (actors, records) = (game.Ask<ICurrentActorProcessor>(), game.Ask<IDatabaseManager>());
        var traffic = game.Ask<ITrafficManager>();
        player.FreezeHp(true);
        game.Desert();
        traffic.AreStreetsClosed = true;
        ((Behaviour)traffic).IsEnabled = true;
        List<string> faults = [];
        // A fixed order makes the output of two runs comparable.
        var ids = records.GetAllInfoByType<VehicleInfo>().Select(static info => info.GetName()).Order(StringComparer.Ordinal).ToArray();
        foreach (var id in ids)
        {
            var info = records.GetInfo<VehicleInfo>(id);
            if (!TakeSeat(id, info is ShipInfo ? sea : runway, Maths.Euler(0, info is ShipInfo ? 0 : 90, 0)))
            {
                faults.Add($"{id} is not entered");
                continue;
            }
            game.Run(0.5f);
            // Single demands that exactly one radio source exists, and throws otherwise.
            var hasMusic = game.World.Scenes.FindAll<SoundSource>().Single(static source => source.Style.Group == Mixer.Radio).IsPlaying;
            if (hasMusic != (info.TypeOfRadioDevice is not RadioType.None)) faults.Add($"{id} {(hasMusic ? "has a" : "has no")} radio");
            var (from, fastest, turned, highest) = (player.GetPlayerPosition(), 0f, 0f, 0f);
            var flies = info is HelicopterInfo or AircraftInfo;
            if (flies) game.Hold(Keys.Space);
            if (info is not AircraftInfo) game.Hold(Keys.W);
            // A plane gets 5 seconds of run-up and then 3 more with S to climb. All others go
            // straight for 6 seconds.
            Try(info is AircraftInfo ? 5 : 6);
            if (info is AircraftInfo) game.Hold(Keys.S);
            if (info is AircraftInfo) Try(3);
            game.Show($"{Name(id)}");
            var before = actors.GetPlayerRotation();
            game.Hold(Keys.D);
            Try(1.5f);
            // Covers only the 1.5 seconds with D held, and being an angle between two rotations it
            // has no sign.
            turned = Maths.Angle(before, actors.GetPlayerRotation());
            foreach (var key in (Keys[])[Keys.D, Keys.W, Keys.Space, Keys.S]) game.LetGo(key);
            var way = Vector3.Distance(from, player.GetPlayerPosition());
            if (!flies)
            {
                game.Hold(Keys.Space);
                game.Run(0.1f);
                game.LetGo(Keys.Space);
                // Brakes until it is slower than 3 m/s, for 8 seconds at most. Brake holds S again
                // in each step, and the key is let go only after the loop.
                for (var left = 8f; left > 0 && player.GetPlayerVelocity().Length() > 3; left -= 0.1f) Brake();
                game.LetGo(Keys.S);
            }
            else if (info is HelicopterInfo)
            {
                game.Hold(Keys.LeftControl);
                // Waits until the helicopter is lower than 3.5 m, or 20 seconds. A plane has no
                // such step and is left in the air.
                for (var left = 20f; left > 0 && player.GetPlayerPosition().Y > 3.5f; left -= 0.1f) game.Run(0.1f);
                game.Run(1.5f);
                game.LetGo(Keys.LeftControl);
            }
            game.Tap(Keys.F);
            for (var left = 8f; left > 0 && player.IsPlayerCarDrive(); left -= 0.1f) game.Run(0.1f);
            game.Run(2);
            output.WriteLine($"{Name(id)}: {fastest * 3.6f:0} km/h after {way:0} m, turns {turned:0}, {highest:0} m up, left as {actors.GetCurrentActor()?.GetType().Name}");
            if (way < 8) faults.Add($"{id} goes only {way:0} m");
            if (player.IsPlayerCarDrive()) faults.Add($"{id} is not left");

            // Runs in steps of 0.1 seconds to catch the highest speed and height on the way, not
            // only those at the end. Both maxima carry over from one call to the next.
            void Try(float seconds)
            {
                for (var left = seconds; left > 0; left -= 0.1f)
                {
                    game.Run(0.1f);
                    (fastest, highest) = (MathF.Max(fastest, player.GetPlayerVelocity().Length()), MathF.Max(highest, player.GetPlayerPosition().Y - from.Y));
                }
            }

            void Brake()
            {
                game.Hold(Keys.S);
                game.Run(0.1f);
            }
        }
        // The count guards against vehicles that drop out of the database unseen. Whoever adds or
        // removes one has to change the 39.
        Assert.True(faults.Count == 0 && ids.Length == 39, $"{ids.Length} vehicles. {string.Join("; ", faults)}. {string.Join("\n", game.Problems.Take(3))}");
        Assert.Empty(game.Problems);
    }

    private static string Name(string id) => id[(id.IndexOf('/') + 1)..].Replace('/', '-');
}

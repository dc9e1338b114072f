/*
 * Passes vehicles between the managers of traffic, smart cars, special vehicles and helicopters,
 * and between them and the player, and compares each vehicle before and after. A hand-over is
 * RemoveVehicleControl on the old owner, which returns the VehicleStatus, and then
 * AddVehicleControl on the new one with that same object. In between no manager may know the ID,
 * and afterwards exactly one must. What the status holds is checked against the model in the
 * scene, which Find looks up by vehicle ID.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Vehicles go from hand to hand in the real city. Nobody sees a jump, and nobody is left with anything.</summary>
public sealed class HandOverTests(ITestOutputHelper output) : CityPlay
{
    private static readonly string[] cars = ["Vehicle/Car/Brisko", "Vehicle/Car/Van", "Vehicle/Car/Police/Police", "Vehicle/Moto/Sport", "Vehicle/Car/SportCar2"];

    [Fact]
    public void Whoever_sits_in_a_car_keeps_his_clothes()
    {
        var (traffic, smart, ids, records) = (game.Ask<ITrafficManager>(), game.Ask<ISmartCarManager>(), game.Ask<IRuntimeGeneratorID>(), game.Ask<IDatabaseManager>());
        var place = player.GetPlayerPosition() + new Vector3(0, 0.2f, 8);
        game.ClearGround(place, 12);
        var bike = VehicleStatus.Create(records.GetInfo<VehicleInfo>("Vehicle/Moto/Sport"), ids.GetUniqueID(), place, Quaternion.Identity);
        bike.NpcStatus = [NPCStatus.Of(records.GetInfo<NPCInfo>("NPC/Tourist1"), ids.GetUniqueID())];
        traffic.AddVehicleControl(bike);
        var worn = Rider();
        for (var i = 0; i < 6; i++)
        {
            // Even turns go from traffic to the smart cars, odd ones back again. No frame runs in
            // between, so the motorcycle stays near the place where Rider looks for it.
            IVehicleManager from = i % 2 == 0 ? traffic : smart, to = i % 2 == 0 ? smart : traffic;
            to.AddVehicleControl(from.RemoveVehicleControl(bike.VehicleID)!);
            Assert.Equal(worn, Rider());
        }

        // Takes the clothes of the visible rider nearest to the place. The search is by distance,
        // as a hand-over may leave him with another presenter.
        SkinPiece[] Rider() => [.. game.World.Scenes.FindAll<TransportNPCPresenter>().Where(static one => one.Object.IsActiveInHierarchy)
            .MinBy(one => Vector3.Distance(one.Transform.Position, place))!.GetModel().Need<SkinView>().Pieces];
    }

    [Fact]
    public void A_thousand_times_among_all_owners_and_the_player()
    {
        var (traffic, smart, special, sky) = (game.Ask<ITrafficManager>(), game.Ask<ISmartCarManager>(), game.Ask<ISpecialVehicleManager>(), game.Ask<ISmartHelicopterManager>());
        IVehicleManager[] all = [traffic, smart, special, sky];
        var random = new RandomSource(3);
        player.FreezeHp(true);
        var road = TownGrowth.Town.Networks.Lanes.Where(lane => Vector3.Distance(lane.Place, player.GetPlayerPosition()) is > 12 and < 90).ToArray();
        var known = new Dictionary<int, (VehicleStatus Status, IVehicleManager[] Owners)>();
        for (var i = 0; i < 10; i++)
        {
            // Spreads the ten over the list of lanes: with 50 lanes they get numbers 0, 5, 10 and
            // so on up to 45.
            var place = road[i * road.Length / 10].Place + Vector3.UnitY * 0.1f;
            var name = i < 8 ? cars[i % cars.Length] : i == 8 ? "Vehicle/Special/Tank" : "Vehicle/Special/PoliceHelicopter";
            var info = game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>(name);
            // The number is added to the first colour, so no two vehicles share a palette and a
            // mix-up would show.
            var status = VehicleStatus.Create(info, game.Ask<IRuntimeGeneratorID>().GetUniqueID(), place, Maths.Euler(0, i * 40, 0), new(new(0x204060u + (uint)i), new(0xF0F0F0u)));
            // The managers among which this vehicle may go; the first one gets it at the start.
            // The tank and the helicopter each have a pair of their own.
            IVehicleManager[] owners = i < 8 ? [traffic, smart] : i == 8 ? [special, smart] : [special, sky];
            if (i == 9) status.NpcStatus = [NPCStatus.Of(game.Ask<IDatabaseManager>().GetInfo<NPCInfo>("NPC/Police1Weak"), game.Ask<IRuntimeGeneratorID>().GetUniqueID())];
            owners[0].AddVehicleControl(status);
            known.Add(status.VehicleID, (status, owners));
        }
        var (turns, gone) = (0, 0);
        for (var turn = 0; turn < 1000 && known.Count > 0; turn++)
        {
            var (id, (status, owners)) = known.ElementAt(random.Range(0, known.Count));
            // A vehicle without an owner leaves the draw. That uses up a turn of the loop but does
            // not count as a hand-over.
            if (Array.Find(all, owner => owner.IsContainsParentId(id)) is not { } from)
            {
                // Wrecked, or driven away by somebody.
                known.Remove(id);
                gone++;
                continue;
            }
            // Now and then it loses a fifth of its health, so that damaged vehicles change hands
            // too. With 100 at most it goes 100, 80, 64 and so on, but not below 20, so this does
            // not wreck it.
            if (random.Chance(0.1f)) status.CurrentHealth = MathF.Max(status.MaxHealth() * 0.2f, status.CurrentHealth * 0.8f);
            // This may be the owner it has already. Then it is taken out and put back, and the
            // same checks hold.
            var to = random.Pick(owners);
            // The place has to be read before the removal, because afterwards no manager knows the
            // ID.
            Assert.True(from.GetVehiclePositionAndRotation(id, out var place, out var turned));
            var before = from.RemoveVehicleControl(id)!;
            Assert.Same(status, before);
            Assert.DoesNotContain(all, owner => owner.IsContainsParentId(id));
            // Read after the old owner has let go and before the new one takes over. Doors and
            // guns are copied into new arrays, because the status lives on and a change in its own
            // arrays would otherwise go unnoticed.
            var (health, palette, doors, speed, guns) = (status.CurrentHealth, status.CurrentVehiclePalette, status.DoorsRotation.ToArray(), status.LastVelocity, status.MainGunsPositions.ToArray());
            to.AddVehicleControl(status);
            Assert.Single(all, owner => owner.IsContainsParentId(id));
            Assert.True(to.GetVehiclePositionAndRotation(id, out var after, out var turnedAfter));
            Assert.True(Vector3.Distance(place, after) < 0.05f && Maths.Angle(turned, turnedAfter) < 1, $"It jumped from {place} to {after}.");
            var shown = Find(id);
            Assert.Equal((health, palette), (status.CurrentHealth, status.CurrentVehiclePalette));
            // The seats are filled up with zeros and cut to two, to match the door values in the
            // status. One seat half open gives 0.5 and 0.
            Assert.Equal(doors, shown.GetSeats().Select(static seat => seat.GetCurrentAnimationProgress()).Concat([0f, 0f]).Take(2), static (a, b) => MathF.Abs(a - b) < 0.01f);
            Assert.Equal(guns, shown.GetMainGuns().Select(static gun => gun.CurrentPosition));
            // A kinematic body is left out, since it is not driven by its own velocity.
            if (shown is IRigidBody { } moving && !moving.GetRigidBody().IsKinematic) Assert.True(Vector3.Distance(speed, moving.GetRigidBody().Velocity) < 0.1f, "It has another speed.");
            // A frame runs on every fourth turn, so several hand-overs can fall within the same
            // frame.
            if (turn % 4 == 0) game.Frame();
            turns++;
        }
        output.WriteLine($"{turns} hand-overs, {gone} vehicles gone on the way. {string.Join('\n', game.Problems.Distinct().Take(2))}");
        // Each lost vehicle costs one turn, ten at the very most, so a full run makes at least
        // 990. This fails when all of them are gone long before the end.
        Assert.True(turns > 900);
        Assert.Empty(game.Problems);

        // The player takes one from the street and leaves it there.
        var (own, _) = known.First(one => one.Value.Status.Info.GetName() == cars[0]).Value;
        // Whichever manager has the car must give it up first, because its place is then set by
        // hand and it is added to the traffic anew, beside the player.
        foreach (var owner in all) owner.RemoveVehicleControl(own.VehicleID);
        player.TeleportPlayer(road[0].Place + new Vector3(-1.9f, 0.3f, 0), Quaternion.Identity, true);
        game.Run(1);
        game.SendEverybodyHome();
        game.ClearGround(player.GetPlayerPosition());
        (own.LastWorldPosition, own.LastWorldRotation, own.LastVelocity, own.LastAngularVelocity) = (player.GetPlayerPosition() + new Vector3(1.9f, 0.1f, 0), Quaternion.Identity, default, default);
        traffic.AddVehicleControl(own);
        game.Run(1);
        var (health0, palette0) = (own.CurrentHealth, own.CurrentVehiclePalette);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, within: 8, "Getting in");
        Assert.True(player.IsCarIDPlayer(own.VehicleID));
        // While the player drives, the car belongs to none of the managers. Once he is out,
        // exactly one has it again.
        Assert.DoesNotContain(all, owner => owner.IsContainsParentId(own.VehicleID));
        game.Run(2);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IDefaultPlayerActor, within: 8, "Getting out");
        Assert.Single(all, owner => owner.IsContainsParentId(own.VehicleID));
        Assert.Equal(palette0, own.CurrentVehiclePalette);
        // Up to 5 points may be lost on the short ride.
        Assert.Equal(health0, own.CurrentHealth, 5f);
        // No vehicle model may be left in the scenes without a presenter above it.
        foreach (var helper in Everywhere<VehicleModelHelper>()) Assert.NotNull(helper.Object.FindUp<IVehiclePresenter>());

        // A burning car goes on burning when the player takes it.
        game.Run(1);
        game.Ask<IStatusEffectManager>().AddStatus(StatusEffectType.Flame, own.VehicleID, -1, own.LastWorldPosition);
        game.Run(0.3f);
        // Makes sure that it burns before he gets in, or the last check would prove nothing about
        // the hand-over.
        Assert.True(Burns(own.VehicleID));
        game.Hold(Keys.F);
        game.Until(() => player.IsCarIDPlayer(own.VehicleID), within: 8, "Taking the car");
        Assert.True(Burns(own.VehicleID), "The flames stayed behind.");
    }

    /// <summary>He takes the car as its owner left it. If he leaves it flashing, it goes on flashing.</summary>
    [Fact]
    public void Lights_and_siren_of_a_police_car_go_together_whoever_has_it()
    {
        var info = game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>("Vehicle/Car/Police/Police");
        var status = (CarStatus)VehicleStatus.Create(info, game.Ask<IRuntimeGeneratorID>().GetUniqueID(), player.GetPlayerPosition() + new Vector3(1.9f, 0.1f, 0), Quaternion.Identity, default);
        status.BeaconLightEnable = true;
        game.Ask<ISmartCarManager>().AddVehicleControl(status);
        game.Run(1);
        // The car starts with its lights on. In the first round he finds them on and turns them
        // off, in the second he finds them off and turns them on. That is why !isOn is expected
        // after getting in and isOn after getting out.
        foreach (var isOn in new[] { false, true })
        {
            game.Tap(Keys.F);
            game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, within: 8, "Getting in");
            game.Run(0.5f);
            Assert.Equal((!isOn, !isOn), LightsAndSiren());
            game.Tap(Keys.L);
            game.Run(1);
            game.Tap(Keys.F);
            game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IDefaultPlayerActor, within: 8, "Getting out");
            game.Run(1);
            Assert.Equal((isOn, isOn), LightsAndSiren());
        }
        Assert.Empty(game.Problems);

        (bool, bool) LightsAndSiren() =>
            (Find(status.VehicleID).IsBeaconLightEnable(), status.CarSoundController!.GetBeaconLightId() is >= 0 and var id && game.Ask<ISoundManager>().IsPlaying(id));
    }

    /// <summary>
    /// The flames count as the car's if their effect is active and hangs somewhere below the
    /// presenter with this ID.
    /// </summary>
    private bool Burns(int id) => Everywhere<BaseVFXRendererController>().Any(effect => effect.Object.IsActive && effect.Object.FindUp<VehiclePresenter>()?.ID == id);

    /// <summary>
    /// Inactive presenters are passed over, even if they bear the same ID. It throws if no active
    /// one is found.
    /// </summary>
    private IVehiclePresenter Find(int id) => Everywhere<VehiclePresenter>().First(shown => shown.ID == id && shown.Object.IsActive);

    /// <summary>
    /// Looks through both the mission scene and the city scene. Both must be loaded.
    /// </summary>
    private IEnumerable<T> Everywhere<T>() where T : Component => new[] { SceneNames.Mission, SceneNames.PortMarisol }.SelectMany(scene => game.World.Scenes.Find(scene)!.FindAll<T>());
}

/*
 * Sends a car with CowardCar behaviour down a straight lane and checks that it spares whoever
 * stands 32 m ahead. In one case that is the player, in the other a row of five gangsters, with
 * the player 12 m behind the car. The lane is the nearest to the player whose links run straight
 * on for 40 m, which Ahead and Way work out. After 300 frames the test looks at the top speed, the
 * player's health and the last hit on each gangster.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Drivers who flee from a fight are in a hurry, but they run over nobody.</summary>
public sealed class FrightenedDriverTests : CityPlay
{
    /// <summary>Gangsters leap from nobody, and neither does the player: he has to brake.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void He_stops_for_those_in_his_way(bool isPlayer)
    {
        game.SendEverybodyHome();
        var (networks, people, cars) = (TownGrowth.Town.Networks, (NPCManager)game.Ask<INPCManager>(), game.Ask<ISmartCarManager>());
        // Straight on for long enough to get fast.
        var lane = networks.Lanes.Where(lane => Ahead(lane, 40) is { } far && Vector3.Dot(Way(lane), Maths.Normalise(far - lane.Place)) > 0.999f)
            .MinBy(lane => Vector3.Distance(lane.Place, player.GetPlayerPosition()))!;
        var (turn, aside) = (Maths.LookRotation(Way(lane)), Vector3.Cross(Vector3.UnitY, Way(lane)));
        player.TeleportPlayer(lane.Place + Way(lane) * (isPlayer ? 32 : -12) + Vector3.UnitY * 0.3f, turn, true);
        game.Run(1);
        // Range(-2, 5) gives -2 to 2, so five gangsters stand abreast about a metre apart. With
        // the player as the obstacle the count is 0 and the row is empty.
        var (health, row) = (player.GetPlayerHP(), Enumerable.Range(-2, isPlayer ? 0 : 5).Select(i => people.SpawnSmartNPC("NPC/BlackGangster1", lane.Place + Way(lane) * 32 + aside * i, turn)).ToArray());
        var car = cars.SpawnSmartCar("Vehicle/Car/Kelvo", ["NPC/UrbanMan1"], lane.Place + Vector3.UnitY * 0.1f, turn, -1);
        cars.SetCarBehaviour(car, CarBehaviourType.CowardCar);
        var fastest = 0f;
        for (var i = 0; i < 300; i++)
        {
            game.Frame();
            fastest = MathF.Max(fastest, ((SmartCarManager)cars).GetCarById(car)!.Body!.Velocity.Length());
        }
        // Without this a car that never got going would pass, as it would hit nobody.
        Assert.True(fastest > 6, $"He drove {fastest:0.0} m/s at most.");
        Assert.True(player.GetPlayerHP() >= health && game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IDefaultPlayerActor, "He has run over the player.");
        // A gangster who can no longer be found counts as run over too.
        Assert.DoesNotContain(row, id => people.Find(id) is not { } one || one.Status.LastHit is { IsHit: true, DamageType: DamageType.Collision });

        Vector3 Way(LanePoint from) => Maths.Normalise(networks.Lanes[from.Links[0]].Place - from.Place);

        // Follows the first link of each lane point, for 20 links at most. A dead end gives null,
        // also when the first point has no link, so the search for a lane calls Way only on points
        // that have one.
        Vector3? Ahead(LanePoint from, float metres)
        {
            var at = from;
            for (var i = 0; i < 20 && Vector3.Distance(at.Place, from.Place) < metres; i++)
            {
                if (at.Links.Count == 0) return null;
                at = networks.Lanes[at.Links[0]];
            }
            return at.Place;
        }
    }
}

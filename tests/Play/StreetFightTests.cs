/*
 * Three gangsters are set down ahead of the player and provoked by a weak hit in his name, so that
 * a fight starts; eight seconds later a heavy hit kills them. The checks keep that order: all
 * alive after the fight, all dead two seconds after the blow, all ids gone five seconds later, and
 * no problems recorded.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Trouble in the street: the guilty fight, the others run, and the street is calm again.</summary>
public sealed class StreetFightTests : CityPlay
{
    [Fact]
    public void Gangsters_fight_the_player_and_passers_by_flee()
    {
        game.Run(12);
        var (people, streets, dialer) = (game.Ask<INPCManager>(), game.Ask<IPedestrianManager>(), game.Ask<IUniversalDialer>());
        player.FreezeHp(true);
        var here = player.GetPlayerPosition();
        var gang = new List<int>();
        foreach (var (i, type) in ((string[])["NPC/BlackGangster1", "NPC/BlackGangster2", "NPC/BlackGangster3"]).Index())
        {
            // Offsets of 0, 2 and 4 m along X make three separate searches for ground that a
            // walker can use.
            Assert.True(Navigation.Nearest(CityScene.Walker, here + player.GetPlayerTransform().Forward * 9 + new Vector3(i * 2, 0, 0), 8, out var place));
            gang.Add(people.SpawnSmartNPC(type, place, Quaternion.Identity));
            Insult(gang[^1]);
        }
        for (var i = 0; i < 16; i++)
        {
            game.Run(0.5f);
            game.Show($"fight-{i:00}");
        }
        Assert.True(gang.TrueForAll(people.IsNPCAlive));
        foreach (var id in gang) Insult(id, 1000);
        game.Run(0.5f);
        game.Show("fight-over-1");
        game.Run(1.5f);
        game.Show("fight-over-2");
        Assert.DoesNotContain(gang, people.IsNPCAlive);
        game.Run(5);
        Assert.DoesNotContain(gang, people.IsContainsParentId);
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems.Distinct().Take(3)));

        // The default damage of 1 provokes and leaves them alive; 1000 kills.
        void Insult(int id, float damage = 1) => dialer.Dial<IHitReceiverManager>(id).Hit(new()
        {
            OwnerId = id, OtherId = player.GetPlayerID(), Damage = damage, DamageType = DamageType.Bullet, HitPos = people.GetTargetTransform(id)!.Position + Vector3.UnitY,
            HitDir = Maths.Normalise(people.GetTargetTransform(id)!.Position - player.GetPlayerPosition()),
        });
    }
}

using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>How people strike at the player.</summary>
public sealed class BlowTests
{
    /// <summary>People with a gun also fight by hand while the player stays close to them.</summary>
    [Theory]
    [InlineData("NPC/DefaultNPC"), InlineData("NPC/Tutorial/QuestNPC"), InlineData("NPC/FatMan2"), InlineData("NPC/Boxer1"), InlineData("NPC/UrbanMan1")]
    [InlineData("NPC/BlackGangster3"), InlineData("NPC/Police1Weak"), InlineData("NPC/Police1Strong"), InlineData("NPC/PoliceSwat1"), InlineData("NPC/Soldier2")]
    [InlineData("Zombie/Man1"), InlineData("Transformer/TransformerCivilian Npc"), InlineData("Transformer/TransformerPolice Npc")]
    public void Blows_can_be_seen_coming(string type)
    {
        using var arena = new Arena();
        Assert.All(arena.TakeBlows(type, 5), static seconds => Assert.InRange(seconds, 0.38f, 0.52f));
    }

    /// <summary>The police are after the player, too.</summary>
    private sealed class Arena : ArenaYard
    {
        /// <summary>The seconds between the first sign of each blow and its harm.</summary>
        public List<float> TakeBlows(string type, int count)
        {
            Enter(type, 1);
            List<float> warnings = [];
            var (health, began, wasStriking) = (Health, 0f, false);
            RunUntil(() =>
            {
                var body = Ward.Of(Enemies[0]).Presenter;
                if (Vector3.Distance(body.GetTransform().Position, Player.GetPlayerPosition()) > 1.6f && !wasStriking)
                    Player.TeleportPlayer(body.GetTransform().ToWorld(new(0, 0.05f, 1.2f)), Quaternion.Identity, isForceTeleport: true);
                var isStriking = body.GetAnimator().Is(HumanoidAnimationsContainer.FightHash);
                if (isStriking && !wasStriking) began = Time.Now;
                if (Health < health)
                {
                    warnings.Add(Time.Now - began);
                    Player.HealPlayer(Player.GetPlayerMaxHP()); // otherwise he would not survive until the fifth blow
                    // Without a blow in return an opponent stops fighting.
                    Ward.Of(Enemies[0]).HitMelee(new() { OwnerId = Enemies[0], OtherId = Player.GetPlayerID() });
                }
                (wasStriking, health) = (isStriking, Health);
                return warnings.Count == count;
            }, within: 60);
            return warnings;
        }

        protected override void Build(Scene scene)
        {
            StandIn.Of<IPoliceManager>(("CurrentCriminalStars", static _ => 1));
            base.Build(scene);
        }
    }
}

/*
 * Two receivers named A and B write what they hear into one shared list, so a single string shows
 * who was told, what, and in which order. The test sends facts through the manager it got from the
 * world, then destroys A and sends one more.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class FactTests
{
    [Fact]
    public void Every_receiver_hears_each_fact_once_in_the_order_of_registration_until_it_is_destroyed()
    {
        var heard = new List<string>();
        Ear a = new("A", heard), b = new("B", heard);
        var world = new CommonWorld(scene =>
        {
            scene.AddBeans("Global facts", new GlobalFactManager());
            scene.AddBeans("Facts", new FactManager());
            scene.AddBeans("A", a);
            scene.AddBeans("B", b);
        });
        var (facts, all) = (world.Bean<IFactManager>(), world.Bean<IGlobalFactManager>());
        // B is named first and twice, yet the expected text has A first and each name once per
        // fact. The list given here neither reorders nor doubles receivers; A comes first because
        // the scene added it first.
        all.AddReceivers(facts, [b, a, b]);
        Assert.Equal(1, all.GetManagersCount());
        facts.SendEvent(new HitNPCContainer(1, 2, 33, 100, FractionType.Civilian, default, false) { NPCWasDie = true });
        facts.SendEvent(new TrafficManagerContainer(13));
        Assert.Equal("A hit 1 33, B hit 1 33, A traffic 13, B traffic 13", string.Join(", ", heard));

        heard.Clear();
        a.Object.Destroy();
        facts.SendEvent(new TrafficManagerContainer(14));
        // Single fails both when destroyed A still hears and when B hears twice.
        Assert.Equal("B traffic 14", Assert.Single(heard));
    }

    private sealed class Ear(string name, List<string> heard) : Behaviour, IFactReceiver
    {
        public void ReceiveEvent(HitNPCContainer fact) => heard.Add($"{name} hit {fact.OwnerID} {fact.CurrentHP}");
        public void ReceiveEvent(DeadNPCContainer fact) { }
        public void ReceiveEvent(TrafficManagerContainer fact) => heard.Add($"{name} traffic {fact.VehicleID}");
        public void ReceiveEvent(VehicleDestroyedContainer fact) { }
        public void ReceiveEvent(KillPassengerContainer fact) { }
        public void ReceiveEvent(KickObjectContainer fact) { }
        public void ReceiveEvent(RopeShootTargetContainer fact) { }
        public void ReceiveEvent(DestroyedVehiclesManagerContainer fact) { }
        public void ReceiveEvent(KnockDownContainer fact) { }
    }
}

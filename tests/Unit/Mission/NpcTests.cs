/*
 * Tests the parts of an NPC that can be checked without a scene: which body follows from a change
 * of state, the record of its health and attackers, the choice of a ragdoll, and where a rocket is
 * aimed. Each test calls the code directly and compares what it gives. The record is also tested
 * for reuse, since one taken from the spare stack must equal a new one.
 */
using static Ostrel.Zelkor.Mission.NPCState;

namespace Ostrel.Zelkor.Tests;

public class NpcTests
{
    /// <summary>Presenters are exchanged in the middle of contacts and hits, so each way from state to state is written down.</summary>
    [Theory]
    [InlineData(None, Smart, NpcBody.Smart, false, false)]
    [InlineData(None, SitsInCar, NpcBody.Smart, false, false)]
    [InlineData(None, Waiting, NpcBody.Dummy, false, false)]
    [InlineData(None, Ragdoll, NpcBody.Ragdoll, false, false)]
    [InlineData(Smart, Waiting, NpcBody.Dummy, false, false)]
    [InlineData(Smart, SitsInCar, NpcBody.None, false, false)]
    [InlineData(Smart, Ragdoll, NpcBody.Ragdoll, false, true)]
    [InlineData(Waiting, Smart, NpcBody.Smart, false, false)]
    [InlineData(Waiting, Ragdoll, NpcBody.Ragdoll, false, true)]
    [InlineData(SitsInCar, Smart, NpcBody.None, false, false)]
    [InlineData(SitsInCar, Ragdoll, NpcBody.Ragdoll, false, true)]
    [InlineData(Ragdoll, Smart, NpcBody.Smart, true, false)]
    [InlineData(Ragdoll, SitsInCar, NpcBody.Smart, true, false)]
    [InlineData(Ragdoll, Waiting, NpcBody.Dummy, true, false)]
    [InlineData(Ragdoll, Aerostat, NpcBody.None, false, false)]
    [InlineData(Aerostat, Ragdoll, NpcBody.None, false, false)]
    [InlineData(Aerostat, Smart, NpcBody.Smart, true, false)]
    internal void A_state_has_its_body(NPCState old, NPCState next, NpcBody body, bool standsUp, bool falls) =>
        Assert.Equal(new NpcBodyChange(body, standsUp, falls), NpcBodyChange.Between(old, next));

    [Fact]
    public void A_status_keeps_its_numbers_in_bounds_and_each_attacker_once()
    {
        var status = NPCStatus.Of(new() { maxHealth = 70 }, 4);
        // -1 is nobody and is left out, and the second 7 adds nothing, so 7 and 9 remain in the
        // order of their attacks.
        foreach (var id in (int[])[7, -1, 7, 9]) status.AttackedByID(id);
        Assert.Equal([7, 9], status.Attackers);
        Assert.Equal((70, 0, -1f, false), (status.CurrentHP, status.CurrentEqulibriumPoints, status.EjectProgress, status.IsDead));
        (status.FreezeAmount, var most) = (1.7f, status.FreezeAmount);
        // The old amount is read before the new one is set, so it is 0, while 1.7 is cut to 1.
        Assert.Equal((0, 1), (most, status.FreezeAmount));
        status.FreezeAmount = -0.2f;
        Assert.Equal(0, status.FreezeAmount);
    }

    /// <summary>If you add a value to the record, this test tells you that it also has to be reset.</summary>
    [Fact]
    public void Nothing_of_who_is_gone_stays_in_a_record()
    {
        var type = new NPCInfo { maxHealth = 70 };
        var old = NPCStatus.Of(new(), 4);
        // Each public setter gets a value unlike a fresh record's, so a new bool, number or enum
        // is covered without a change here. Properties of other types keep their value and need a
        // line of their own below.
        foreach (var value in typeof(NPCStatus).GetProperties().Where(static value => value.SetMethod is { IsPublic: true }))
            value.SetValue(old, value.PropertyType == typeof(bool) ? true : value.PropertyType == typeof(float) ? 0.5f : value.PropertyType == typeof(int) ? 3
                : value.PropertyType.IsEnum ? Enum.ToObject(value.PropertyType, 1) : value.GetValue(old));
        // The last hit and the attackers are not reached by the loop, so they are filled by hand.
        old.LastHit.SetHit(5, 6, 7, Vector3.One, Vector3.One, DamageType.Fire);
        old.AttackedByID(9);

        var spare = new Stack<NPCStatus>([old]);
        // The spare record is taken off the stack and used again as the same object, not copied.
        Assert.Same(old, NPCStatus.Of(type, 8, spare));
        Assert.Empty(spare);
        // A record made without the stack shows how a clean one looks; whatever the reset forgets
        // differs from it.
        Assert.Equivalent(NPCStatus.Of(type, 8), old, strict: true);
    }

    [Fact]
    public void Only_the_dead_fall_as_something_special()
    {
        Template plain = new("plain", _ => { }), ice = new("ice", _ => { });
        var type = new NPCInfo { ragdollPrefab = plain, specialRagdollsPrefab = new() { specialRagdolls = [new(DamageType.Ice, null, ice)] } };
        // Ice has a ragdoll of its own, but only for the dead. Fire has no entry, so even the dead
        // fall as the plain one.
        Assert.Equal((ice, plain, plain), (type.GetSpecialRagdoll(DamageType.Ice, true), type.GetSpecialRagdoll(DamageType.Ice, false), type.GetSpecialRagdoll(DamageType.Fire, true)));
    }

    [Theory]
    [InlineData(0, 30, 0)]
    [InlineData(6, 30, 1)]
    [InlineData(40, 30, 0)]
    public void Rockets_are_aimed_where_the_target_will_be(float targetSpeed, float rocketSpeed, float expected)
    {
        var (target, pace) = (new Vector3(0, 0, 30), new Vector3(targetSpeed, 0, 0));
        var ahead = NPCShootManager.GetShootPredictedOffset(default, target, pace, rocketSpeed);
        // At 40 the target moves across faster than the rocket's 30, so they can never meet, and
        // the aim stays on the target itself.
        Assert.Equal(expected, MathF.Sign(ahead.X));
        // Rocket and target must need the same time to the meeting point. For speeds 6 and 30 that
        // is about 1.02 s, so the aim is about 6.1 ahead.
        if (expected > 0) Assert.Equal((target + ahead).Length() / rocketSpeed, ahead.X / targetSpeed, 0.001f);
    }
}

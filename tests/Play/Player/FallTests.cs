/*
 * Drops the player on to open ground from measured heights and reads from his health and his actor
 * how he landed. Drop teleports him above Field, and IsHurtBy wraps it in healing, waiting for the
 * landing and waiting until he stands, so that one fall cannot spoil the next.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Falls from a height, and what they cost.</summary>
public sealed class FallTests : PowerPlay
{
    public FallTests() => game.Desert();

    [Fact]
    public void Whoever_is_taken_elsewhere_in_a_fall_arrives_on_his_feet()
    {
        Drop(150);
        Until<IFreeFallPlayerActor>(within: 3, "The fall");
        game.Run(3);
        // The teleport comes in the middle of the fall, so the speed gathered so far must not hurt
        // him at the new place.
        player.TeleportPlayer(Field + Vector3.UnitX * 20, Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        Assert.IsAssignableFrom<IDefaultPlayerActor>(actors.GetCurrentActor());
        Assert.Equal(player.GetPlayerMaxHP(), player.GetPlayerHP());
    }

    [Fact]
    public void Each_step_of_the_skill_lets_him_land_on_his_feet_from_higher_up()
    {
        var (storage, slots) = (game.Ask<IStorageManager>(), game.Ask<ISlotsManager>());
        var steps = GlobalContext.Instance.GetBean<IDatabaseManager>().GetAllInfoByType<StatSkillInfo>().Where(static step => step.StatTypeName == StatTypes.FallDefence);
        // The steps add up: 12 must hurt without any, then not with the first; 16 must still hurt
        // with the first, then not with the second. This needs the database to list them from
        // weakest to strongest, and Zip ends with the shorter list.
        foreach (var (step, height) in steps.Zip([12f, 16, 30, 40, 52]))
        {
            Assert.True(IsHurtBy(height), $"{height} m without {step.GetName()}");
            storage.SetItemCount(step.GetName(), 1, false);
            if (!slots.IsItemEquipped(step.GetName())) slots.EquipItem(step.GetName());
            Assert.False(IsHurtBy(height), $"{height} m with {step.GetName()}");
        }
    }

    private void Drop(float height) => player.TeleportPlayer(Field + Vector3.UnitY * height, Quaternion.Identity, isForceTeleport: true);

    private bool IsHurtBy(float height)
    {
        player.HealPlayer(500);
        Drop(height);
        // Right after the teleport he may not have gathered speed yet, and the wait for a speed
        // below 0.5 would end before the fall.
        game.Run(0.5f);
        game.Until(() => player.GetPlayerVelocity().Length() < 0.5f, within: 9, "Landing");
        game.Run(0.5f);
        // A loss of up to 5 points still counts as unhurt. It is read before the wait below, in
        // case health returns while he gets up.
        var isHurt = player.GetPlayerHP() < player.GetPlayerMaxHP() - 5;
        Until<IDefaultPlayerActor>(within: 8, "Getting up");
        return isHurt;
    }
}

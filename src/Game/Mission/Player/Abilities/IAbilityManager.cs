namespace Ostrel.Zelkor.Mission;

/// <summary>Runs the equipped abilities.</summary>
public interface IAbilityManager : IBean
{
    /// <summary>The input of each active slot, in slot order.</summary>
    InputType[] GetAbilityInputs();
}

namespace Ostrel.Zelkor.Global;

/// <summary>Chooses between the menu's own light and the sun over the city.</summary>
public interface ILightManager : IBean
{
    void SwitchLight(LightType lightType);
}

public enum LightType
{
    None = 0,
    Menu = 1,
    Location = 2,
}

namespace Ostrel.Zelkor.Global;

/// <summary>The radio of the player's vehicle. Stations go on while nobody listens.</summary>
public interface IRadioManager : IBean
{
    /// <summary>Switches the radio on, with a random station of this type, or off.</summary>
    void SetActiveRadio(bool status, RadioType type);
    void SwitchStation(bool nextStation);

    /// <summary>Shows the station's logo and name, or clears both while the radio is off.</summary>
    void FillContentForRadioView(Image radioIcon, Text radioName);
    void FillContentForRadioView(Image radioIcon, Text radioName, out bool isRadioActive);
}

public enum RadioType
{
    None = 0,

    /// <summary>Music.</summary>
    Radio = 1,

    /// <summary>Short messages with silence between them.</summary>
    RadioSet = 2,
}

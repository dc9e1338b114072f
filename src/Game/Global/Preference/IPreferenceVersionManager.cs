namespace Ostrel.Zelkor.Global;

/// <summary>Brings saves of older releases up to date. Once it is set up, the saves can be read.</summary>
public interface IPreferenceVersionManager : IBean;

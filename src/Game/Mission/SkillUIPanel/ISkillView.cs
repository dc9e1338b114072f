namespace Ostrel.Zelkor.Mission;

/// <summary>Where skill points become skills.</summary>
public interface ISkillView : IView;

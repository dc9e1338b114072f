namespace Ostrel.Zelkor.Mission;

/// <summary>What the map's card tells about a mark.</summary>
public interface IBaseMapInfo
{
    string Name { get; set; }
    Icon? IconSprite { get; set; }
    string Description { get; set; }
}

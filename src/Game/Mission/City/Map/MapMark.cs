namespace Ostrel.Zelkor.Mission;

/// <summary>How a mark looks at this moment.</summary>
public enum SpriteState
{
    None = 0,
    Icon = 10,

    /// <summary>An arrow at the edge, which points to something beyond it.</summary>
    Arrow = 20,

    /// <summary>Chosen by the player.</summary>
    HighlightedIcon = 30,

    /// <summary>The place where the player is now, such as the station that he is in.</summary>
    Unique = 40,

    /// <summary>Small, while much of the city is seen.</summary>
    ZoomedIcon = 50,
}

/// <summary>The look of one kind of mark.</summary>
public sealed record MapSpritePack(MapIconType Type, string Sprite, Colour Color, MapShape Shape = MapShape.Round,
    bool ArrowWhenOffscreen = false, float OrderValue = 0)
{
    /// <summary>Colours that the mark takes in turn, if it has a delay for that. Each stays for this delay, in real seconds.</summary>
    public Colour[] ExtraColors { get; init; } = [];

    public float ExtraColorChangeDelay { get; init; }

    /// <summary>Whether neighbours of this kind are one mark on the small map, and while much of the city is seen.</summary>
    public bool Joins { get; init; }
}

/// <summary>The plate below a mark's sign, so that nobody needs colours to tell kinds apart.</summary>
public enum MapShape
{
    Round, Square, Diamond, Shield,

    /// <summary>Small and without a sign.</summary>
    Dot,

    /// <summary>The sign alone.</summary>
    Bare,
}

public sealed class MapMark(int id)
{
    /// <summary>−1 for marks that stay as long as the location.</summary>
    public int ID => id;

    public MapIconType Type { get; internal set; }
    public MapSpritePack SpritePack { get; internal set; } = null!;
    public Vector3 Position { get; internal set; }
    public Quaternion Rotation { get; internal set; }

    /// <summary>Kinds that are hidden are not drawn and cannot be clicked.</summary>
    public bool IsActive { get; internal set; } = true;

    /// <summary>The colour of this kind of mark. If the kind has several colours, they take turns.</summary>
    public Colour Color => SpritePack.ExtraColorChangeDelay > 0 && CurrentColorIndex > 0
        ? SpritePack.ExtraColors[CurrentColorIndex % SpritePack.ExtraColors.Length] : SpritePack.Color;

    /// <summary>The player has done the quest or the like before. He can do it again, but nobody waits for it.</summary>
    public bool IsDone { get; internal set; }

    internal float LastUpdateTime { get; set; }

    /// <summary>Starts at a random time, so that not all marks change at the same moment.</summary>
    internal float LastChangeColorTime { get; set; }

    internal int CurrentColorIndex { get; set; }
}

/// <summary>A mark as a view shows it: 0 to 1 from the left and from below, and for how many of its kind it stands.</summary>
public readonly record struct ShownMark(MapMark Mark, Vector2 At, SpriteState State, int Count = 1);

/// <summary>An area, such as the one that the police search.</summary>
public sealed class MapCircle(int id)
{
    public int ID => id;
    public Vector3 Position { get; internal set; }
    public float Radius { get; internal set; }
    public Colour ColorTint { get; internal set; }

    internal float LastUpdateTime { get; set; }
}

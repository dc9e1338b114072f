namespace Ostrel.Zelkor.Mission;

/// <summary>A building that can be bought and brings money from then on.</summary>
public sealed class Property : Component
{
    [SelectiveString("Property")] internal string id = "";
    internal string propertyTitleKey = "", descriptionKey = "";
    internal Icon? previewSprite;
    internal int income, price;

    /// <summary>Hours until the income is due.</summary>
    internal float period;

    internal Transform entranceTransform = null!;

    public string Id => id;
    public string PropertyTitleKey => propertyTitleKey;
    public string DescriptionKey => descriptionKey;
    public Icon? PreviewSprite => previewSprite;
    public int Income => income;
    public float Period => period;
    public int Price => price;

    /// <summary>Where the owner arrives, and which way he looks.</summary>
    public Transform EntranceTransform => entranceTransform;

    protected override void OnCheck() => Require(id != "" && income > 0 && period > 0 && price > 0 && entranceTransform is not null);
}

/// <summary>Knows all properties of a location.</summary>
public sealed class PropertyHelper : Component
{
    internal Property?[] propertyList = [];

    public IReadOnlyList<Property?> PropertyList => propertyList;
}

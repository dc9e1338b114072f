namespace Ostrel.Zelkor.Mission;

public enum OverrideType
{
    None = 0,
    LineCount = 1,
    SectorSize = 2,
}

/// <summary>Another grid over the same ground as a base grid, with another number or another size of sectors.</summary>
public sealed class OverrideSectorConfig : SectorManagerConfig
{
    internal SectorManagerConfig config = null!;
    internal OverrideType overrideType;

    private bool valuesWereCalculated;

    public override int SectorLineCount { get => Calculated().sectorLineCount; set => base.SectorLineCount = value; }
    public override int SectorCount { get => Calculated().sectorCount; set => base.SectorCount = value; }
    public override float SectorSize { get => Calculated().sectorSize; set => base.SectorSize = value; }
    public override Vector3 StartPointOfSectorGrid { get => Calculated().startPointOfSectorGrid; set => base.StartPointOfSectorGrid = value; }
    public override Vector3 EndPointOfSectorGrid { get => Calculated().endPointOfSectorGrid; set => base.EndPointOfSectorGrid = value; }

    /// <summary>Calculates the grid, if this has not been done yet. Reading one of its values does the same.</summary>
    public void CheckCalculate()
    {
        if (!valuesWereCalculated) CalculateOverrideValues();
    }

    private OverrideSectorConfig Calculated()
    {
        CheckCalculate();
        return this;
    }

    private void CalculateOverrideValues()
    {
        var side = config.SectorSize * config.SectorLineCount;
        if (overrideType == OverrideType.LineCount) sectorSize = side / sectorLineCount;
        if (overrideType == OverrideType.SectorSize) sectorLineCount = (int)MathF.Ceiling(side / sectorSize);
        sectorCount = sectorLineCount * sectorLineCount;
        startPointOfSectorGrid = CalcStartPoint(gameLocationSize.Center, sectorLineCount, sectorSize);
        endPointOfSectorGrid = CalcEndPoint(gameLocationSize.Center, sectorLineCount, sectorSize);
        valuesWereCalculated = true;
    }
}

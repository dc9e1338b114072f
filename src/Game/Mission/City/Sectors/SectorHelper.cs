namespace Ostrel.Zelkor.Mission;

/// <summary>The objects of one sector, of any kind.</summary>
public sealed record SectorContainer(int Sector, Component[] Elements);

/// <summary>Lists the objects of a city by sector. The component belongs on one of the scene's topmost objects, where the managers look for it.</summary>
public abstract class SectorHelper : Component
{
    /// <summary>One for each sector that holds any objects.</summary>
    internal SectorContainer[] sectorContainers = [];

    protected override void OnCheck() =>
        Require(sectorContainers.Select(container => container.Sector).Distinct().Count() == sectorContainers.Length);
}

public abstract class SectorHelper<T> : SectorHelper where T : class
{
    private Dictionary<int, T[]>? containersDictionary;
    private List<T> objectList = [];

    public void GetSectorContainer(ref Dictionary<int, T[]> sectorContainer)
    {
        Init();
        sectorContainer.Clear();
        foreach (var (sector, objects) in containersDictionary!) sectorContainer[sector] = objects;
    }

    public void GetAllObjects(ref List<T> list)
    {
        Init();
        list.Clear();
        list.AddRange(objectList);
    }

    /// <summary>Sorts the objects on the first call. The methods that return objects also call it.</summary>
    public void Init()
    {
        if (containersDictionary is not null) return;
        containersDictionary = [];
        foreach (var container in sectorContainers)
        {
            T[] objects = [.. container.Elements.OfType<T>()];
            objectList.AddRange(objects);
            containersDictionary.Add(container.Sector, objects);
        }
    }
}

namespace Ostrel.Zelkor.Content;

/// <summary>Treadmills and cash machines, which the player can use.</summary>
[Share(SceneNames.PortMarisol, Order = 10)]
file sealed class Activities : IShare
{
    public void AddTo(Scene scene)
    {
        var treadmills = new List<TreadmillObject>();
        foreach (var (_, place, yaw) in Treadmills.Places)
            scene.Add("Treadmill", o =>
            {
                o.At(place).Turned(0, yaw * Maths.ToDegrees, 0);
                Treadmills.Put(o, out var treadmill);
                treadmills.Add(treadmill);
            });
        // Cash machines are not added here. They belong to the things in the streets.
        scene.Add("Activities", o =>
        {
            o.Add(new TreadmillContainer { objects = [.. treadmills] });
            o.Add(new AtmContainer { objects = [.. scene.FindAll<AtmObject>(inactive: true)] });
        });
    }
}

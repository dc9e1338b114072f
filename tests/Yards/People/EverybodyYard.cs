namespace Ostrel.Zelkor.Yards;

/// <summary>All types of people in rows of ten: another row every second.</summary>
[Yard("Everybody")]
public sealed class EverybodyYard : CrowdYard
{
    private const int Row = 10;

    private readonly List<int> ids = [];
    private int row;

    private IEnumerable<string> Types => Scene.Find<DatabaseManager>()!.GetAllInfoByType<NPCInfo>().Select(type => type.npcName);

    protected override void Build(Scene scene)
    {
        base.Build(scene);
        scene.Add("Camera", o => o.At(0, 1.5f, -9).Turned(4, 0, 0).Add(new CameraView { FieldOfView = 45 }));
    }

    [Fact]
    public void Everybody_can_stand()
    {
        foreach (var (i, type) in Types.Index()) ids.Add(Place(type, i % 10 * 3 - 15, i / 10 * 3));
        Run(0.3f);
        Assert.All(ids, id => Assert.True(People.IsNPCAlive(id)));
    }

    protected override void Play()
    {
        if (Time.Now < row) return;
        foreach (var id in ids) People.ForcedRemoveObjectByID(id);
        ids.Clear();
        foreach (var (i, type) in Types.Skip(row++ * Row).Take(Row).Index()) ids.Add(Place(type, i * 0.95f - 4.3f, 0));
    }
}

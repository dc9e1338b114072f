/*
 * Puts one person of each type that the DatabaseManager lists into the scene and keeps their ids
 * in `ids`. The two tests place all of them at once, in a grid ten wide. Play shows them row by
 * row instead: `row` is both the index of the next row and the second at which it is due, and once
 * the types run out the whole crowd is placed and the camera moved to it.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>All types of people in rows of ten: another row every second, and in the end all of them as a crowd 50 m away.</summary>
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

    [Fact]
    public void No_two_look_alike()
    {
        // Eight more of one type make sure that looks differ within a type, too.
        foreach (var (i, type) in Types.Concat(Enumerable.Repeat("NPC/DefaultNPC", 8)).Index()) ids.Add(Place(type, i % 10 * 3 - 15, i / 10 * 3));
        var looks = Scene.FindAll<SkinView>().Select(view => $"{view.Look} {string.Join(' ', view.Pieces.Select(piece => $"{piece.Shape.GetHashCode()}:{string.Join('/', piece.Colours)}"))}").ToArray();
        Assert.True(looks.Length > 60);
        Assert.Distinct(looks);
    }

    protected override void Play()
    {
        if (Time.Now < row) return;
        foreach (var id in ids) People.ForcedRemoveObjectByID(id);
        ids.Clear();
        var next = Types.Skip(row++ * Row).Take(Row).ToArray();
        foreach (var (i, type) in next.Index()) ids.Add(Place(type, i * 0.95f - 4.3f, 0));
        if (next.Length > 0) return;
        // No later frame gets past the first check now, so the crowd stays.
        row = int.MaxValue;
        Scene.Find<CameraView>()!.Transform.Place(new(0, 17, -3), Maths.Euler(18, 0, 0));
        Scene.Find<CameraView>()!.FieldOfView = 24;
        var random = new RandomSource(3);
        // Odd rows are shifted by half a gap: number 13 stands at x = 2.2 - 12.5 + 1.1 = -9.2.
        foreach (var (i, type) in Types.OrderBy(_ => random.Range(0, 1000)).Index()) ids.Add(Place(type, i % 12 * 2.2f - 12.5f + i / 12 % 2 * 1.1f, 36 + i / 12 * 3.2f, random.Range(120f, 240f)));
    }
}

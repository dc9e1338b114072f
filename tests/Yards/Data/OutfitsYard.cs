/*
 * Lays out for viewing the clothes that are not in the default wardrobe, dressing each figure in
 * its default clothes with one piece swapped in.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>Everything that the player can wear, each on a figure of its own.</summary>
[Yard("Outfits")]
public sealed class OutfitsYard : Yard
{
    private const int InARow = 13;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        var at = 0;
        foreach (var clothes in ClothesRecords.All.GetEntities().Except(Wardrobe.Default))
        {
            var figure = scene.Add(clothes.GetName(), o =>
            {
                // Thirteen to a row, centred: figure 0 stands at x = -6.6 and figure 12 at 6.6.
                // Figure 13 starts the next row, 2.2 further back.
                o.At((at % InARow - InARow / 2) * 1.1f, 0, at / InARow * 2.2f).Turned(0, 180 + (at / InARow == 2 ? 150 : 0), 0);
                Casting.Hero().Add(o, OnFoot.Controller);
            });
            var view = figure.Need<SkinView>();
            view.Pieces.Clear();
            // Default pieces that share a slot with this one stay off, so it replaces them.
            foreach (var item in Wardrobe.Default.Where(item => !item.OccupiedSlots.Any(clothes.OccupiedSlots.Contains)).Append(clothes))
                if (item.RiggedModelPrefab!.Sample.Get<SkinPart>() is { Piece: { } piece }) view.Pieces.Add(piece);
            at++;
        }
        scene.Add("Camera", o => o.At(0, 3.2f, -7.4f).Turned(14, 0, 0).Add(new CameraView()));
    }

    [Fact]
    public void Every_piece_can_be_sewn() => Run(0.1f);
}

namespace Ostrel.Engine;

/// <summary>Fades out elements that have been hidden. For the game they are hidden at once.</summary>
public sealed partial class Canvas
{
    private readonly List<Farewell> leaving = [];

    internal void Leave(Element element, float seconds)
    {
        var part = element.Painted;
        if (part.Version != Version || part.End > quads.Count || part.End == part.First || !IsRunning) return;
        // If an element around this one also fades out, it includes this one.
        for (var around = element.Above; around is not null; around = around.Above)
            if (around.Leaves && !around.Object.IsActiveInHierarchy) return;
        leaving.Add(new(this, part, seconds));
        Change();
    }

    internal void AgeLeaving(float seconds)
    {
        if (leaving.Count == 0) return;
        foreach (var one in leaving) one.Age += seconds;
        leaving.RemoveAll(static one => one.Age >= one.Seconds);
        Change();
    }

    private void PaintLeaving()
    {
        foreach (var one in leaving)
        {
            if (one.Generation != generation) continue; // the sheet of letters has been cleared
            for (var i = 0; i < one.Quads.Length; i++)
            {
                var quad = one.Quads[i];
                quad.Fade(1 - one.Age / one.Seconds);
                if (one.Pictures[i] is { } picture) quad.Texture = (byte)(Quad.FirstPicture + SlotOf(picture));
                else if (batchCount == 0) NextBatch();
                quads.Add(quad);
            }
        }
    }

    /// <summary>The picture that is drawn on a quad, if there is one.</summary>
    private Picture? PictureOn(int quad)
    {
        if (quads[quad].Texture < Quad.FirstPicture) return null;
        var batch = batchCount - 1;
        while (batches[batch].Start > quad) batch--;
        return batches[batch].Pictures[quads[quad].Texture - Quad.FirstPicture];
    }

    private sealed class Farewell(Canvas canvas, PaintedPart part, float seconds)
    {
        public Quad[] Quads { get; } = canvas.Quads[part.First..part.End].ToArray();
        public Picture?[] Pictures { get; } = [.. Enumerable.Range(part.First, part.End - part.First).Select(canvas.PictureOn)];
        public int Generation { get; } = canvas.generation;
        public float Seconds => seconds;
        public float Age { get; set; }
    }
}

/// <summary>The quads with which an element and everything in it were painted.</summary>
internal readonly record struct PaintedPart(int First, int End, int Version);

namespace Ostrel.Engine;

/// <summary>Lists the pieces of the scenery that are in view, by their shapes, so that each shape needs one draw call.</summary>
internal sealed class SceneryPicker(Scenery scenery, GpuGround land)
{
    private readonly Skyline skyline = new(scenery.Walls);
    private readonly List<(float Distance, int Chunk)> touched = new(1024), seen = new(1024);
    private readonly Comparison<(float Distance, int Chunk)> nearestFirst = (a, b) => a.Distance.CompareTo(b.Distance);
    private ViewVolume view;
    private Vector3 eye;
    private bool hasSkyline;

    /// <summary>Calculates what buildings hide from the camera. It must be called before <see cref="Hides"/>.</summary>
    public void Look(in ViewVolume volume, in Camera camera)
    {
        (view, eye, hasSkyline) = (volume, camera.Position, !camera.IsFlat);
        FindChunks(volume, eye);
        seen.Clear();
        skyline.Start(eye);
        foreach (var (distance, chunk) in touched)
        {
            if (hasSkyline && skyline.Hides(scenery.Chunks[chunk], distance)) continue;
            if (hasSkyline) skyline.Add(chunk);
            seen.Add((distance, chunk));
        }
        skyline.Finish();
    }

    /// <summary>Whether buildings hide a box from the camera.</summary>
    public bool Hides(Vector3 low, Vector3 high) =>
        hasSkyline && skyline.Hides((low + high) / 2, new Vector2(high.X - low.X, high.Z - low.Z).Length() / 2, high.Y);

    /// <summary>Lists the pieces that the camera sees.</summary>
    /// <param name="sharp">How many times smaller the visible details are than usual.</param>
    public void PickSeen(float reach, float sharp)
    {
        land.Clear();
        foreach (var (distance, chunk) in seen)
        {
            land.Add(chunk);
            for (var i = 0; i < scenery.Kinds.Length; i++)
            {
                var kind = scenery.Kinds[i];
                if (distance > kind.Reach * reach) continue;
                var level = kind.Levels.Length - 1;
                while (level > 0 && distance <= kind.Levels[level].From * sharp) level--;
                var here = PiecesIn(chunk, i);
                if (!here.IsEmpty) AddSeen(kind.Levels.AsSpan(level), here, sharp);
            }
        }
    }

    /// <summary>Lists the pieces that throw shadows into a part of the world.</summary>
    public void PickShadows(in ViewVolume volume, in ShadowShare share, float reach)
    {
        var (focus, least) = (share.Focus, share.Least);
        FindChunks(volume, focus);
        land.Clear();
        for (var place = share.Number; place < touched.Count; place += share.Of)
        {
            var (distance, chunk) = touched[place];
            if (scenery.Ground.IsRaised[chunk]) land.Add(chunk);
            for (var i = 0; i < scenery.Kinds.Length; i++)
            {
                var kind = scenery.Kinds[i];
                if (!kind.ThrowsShadow || distance > kind.Reach * reach) continue;
                var levels = kind.Levels;
                var level = levels.Length - 1;
                while (level > 0 && distance <= levels[level].From * reach) level--;
                foreach (ref readonly var piece in PiecesIn(chunk, i))
                {
                    var size = levels[0].Shape.Reach * Largest(piece.Scale);
                    if (size < least || !volume.Touches(piece.Position, size)) continue;
                    var isCoarse = level == 0 && levels.Length > 1 && Vector3.DistanceSquared(piece.Position, focus) > Stage.FullShadow * Stage.FullShadow;
                    levels[least > 0 ? levels.Length - 1 : isCoarse ? 1 : level].Shape.Shadows.Add(piece);
                }
            }
        }
    }

    /// <summary>Checks each piece by itself, and adds it with the shape for its distance.</summary>
    private void AddSeen(ReadOnlySpan<(float From, Shape Shape)> levels, ReadOnlySpan<Instance> pieces, float sharp)
    {
        var (reach, wide, high) = levels[0].Shape.Size;
        var (full, coarse) = (levels[0].Shape, levels[^1].Shape);
        var far = float.PositiveInfinity;
        if (levels.Length > 1) (coarse, far) = (levels[1].Shape, levels[1].From * sharp);
        far *= far;
        foreach (ref readonly var piece in pieces)
        {
            if (!view.Touches(piece.Position, reach * Largest(piece.Scale))) continue;
            var (radius, top) = (wide * MathF.Max(piece.Scale.X, piece.Scale.Z), piece.Position.Y + high * piece.Scale.Y);
            if (hasSkyline && skyline.Hides(piece.Position, radius, top)) continue;
            (Vector3.DistanceSquared(piece.Position, eye) > far ? coarse : full).Copies.Add(piece);
        }
    }

    private ReadOnlySpan<Instance> PiecesIn(int chunk, int kind) => scenery.Pieces[kind].AsSpan(scenery.Starts[kind][chunk]..scenery.Starts[kind][chunk + 1]);

    private static float Largest(Vector3 scale) => MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));

    /// <summary>Lists the visible chunks, the nearest first, so that near walls are drawn before what they hide.</summary>
    private void FindChunks(in ViewVolume volume, Vector3 from)
    {
        touched.Clear();
        for (var i = 0; i < scenery.Chunks.Length; i++)
        {
            ref readonly var chunk = ref scenery.Chunks[i];
            if (chunk.IsEmpty || !volume.Touches(chunk.Low, chunk.High)) continue;
            var outside = Vector3.Max(Vector3.Max(chunk.Low - from, from - chunk.High), Vector3.Zero);
            touched.Add((outside.Length(), i));
        }
        touched.Sort(nearestFirst);
    }
}

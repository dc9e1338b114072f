namespace Ostrel.Zelkor.Mission;

/// <summary>Makes the tracks of a tank run and its road wheels follow the ground.</summary>
public sealed class TracksVisualisator : Component
{
    private const float TrackRotationSpeed = 0.005f;
    private const string UVOffsetXShaderPropertyName = "_UVOffsetX";

    /// <summary>A road wheel, and the piece of track that lies under it.</summary>
    public sealed record VisualisationContent(Suspension Suspension, ModelPart WheelModel, ModelPart TrackBone);

    internal VisualisationContent[] visualisationContents = [];
    internal float yTrackOffset = 0.1f;
    internal MeshView[] trackRenderers = [];

    /// <summary>Rows of links that slide on by one link and then jump back, which looks like a running track.</summary>
    internal ModelPart[] leftRuns = [], rightRuns = [];

    /// <summary>The length of a link in metres.</summary>
    internal float link = 1;

    internal float trackOffset;
    private float leftTurn, rightTurn, leftWay, rightWay;

    public void ProcessUpdate()
    {
        if (visualisationContents.Length == 0) return;
        float left = 0, right = 0;
        foreach (var content in visualisationContents)
        {
            var wheel = content.Suspension.wheel;
            if (content.Suspension.flippedSide) left += wheel.rawRPM;
            else right += wheel.rawRPM;
            var lift = content.Suspension.PlaceOfWheel(wheel.travelDist, 0) - wheel.visualRest + new Vector3(0, yTrackOffset, 0);
            content.WheelModel.Shift(lift);
            content.TrackBone.Shift(lift);
        }
        var (half, delta) = (visualisationContents.Length / 2f, World.Clock.Delta);
        leftTurn = (leftTurn + left / half * delta) % 360;
        rightTurn = (rightTurn + right / half * delta) % 360;
        foreach (var content in visualisationContents) content.WheelModel.Turn(content.Suspension.flippedSide ? leftTurn : rightTurn);
        Run(leftRuns, left, ref leftWay);
        Run(rightRuns, right, ref rightWay);
        trackOffset += (left + right) / visualisationContents.Length * delta * TrackRotationSpeed;
        foreach (var track in trackRenderers) track[UVOffsetXShaderPropertyName] = trackOffset;
    }

    private void Run(ModelPart[] runs, float rates, ref float way)
    {
        if (runs.Length == 0 || rates == 0) return;
        var metres = visualisationContents[0].Suspension.wheel.circumference / Wheel.RpmPerTurn;
        way = Maths.Repeat(way + rates / (visualisationContents.Length / 2f) * metres * World.Clock.Delta, link);
        foreach (var run in runs) run.Slide(way);
    }

    protected override void OnCheck() => Require(link > 0);
}

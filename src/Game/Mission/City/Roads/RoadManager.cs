/*
 * Looks up road points by index in one of two maps, one for cars and one for pedestrians, which
 * must both be set.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class RoadManager : Behaviour, IRoadManager
{
    internal RoadMap carMap = null!;
    internal RoadMap pedestrianMap = null!;

    public RoadPoint? GetRoadPoint(int index, RoadMapType t) => MapOf(t)?[index];

    public int GetCountRoadPoints(RoadMapType t) => MapOf(t)?.Count ?? 0;

    /// <summary>
    /// Only the car map is searched, so a point found in neither map also counts as Pedestrian.
    /// </summary>
    public RoadMapType GetPointType(RoadPoint roadPoint) => carMap.ContainsPoint(roadPoint) ? RoadMapType.CAR : RoadMapType.Pedestrian;

    public void PostResolved() { }

    protected override void OnCheck()
    {
        Require(carMap is not null);
        Require(pedestrianMap is not null);
    }

    private RoadMap? MapOf(RoadMapType type) => type switch
    {
        RoadMapType.CAR => carMap,
        RoadMapType.Pedestrian => pedestrianMap,
        _ => null,
    };
}

/*
 * Stands boards up in a scene and records the hits they take. Place builds a board and returns its
 * id, which is First plus its index in the list. Hits come in through Hit, which uses the owner id
 * to find the Target that stores damage, position and head count. Tests then read these back by id
 * or by index.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>Boards in the shape of people, which count what hits them.</summary>
internal sealed class Targets : Behaviour, IHitReceiverManager
{
    private const int First = 100;

    private static readonly Shape board = Draw();

    private readonly List<Target> all = [];

    public int Count => all.Count;
    public Target this[int id] => all[id - First];
    public Target At(int index) => all[index];

    /// <param name="large">As wide and high as a house, for guns that scatter.</param>
    public int Place(Vector3 at, bool large = false)
    {
        // Taken before the board joins the list, so the first gets 100 and the second 101.
        var id = First + all.Count;
        Object.Scene.Add("Target", o =>
        {
            o.At(at.X, at.Y, at.Z).Layer = GameLayers.People;
            o.Add(new MeshView { Shape = board });
            all.Add(o.Add(new Target { ID = id }));
            // The small body spans heights 0.65 to 1.45, like the drawn one.
            o.Add("Body").Add(new BoxCollider { Size = large ? new(12, 12, 0.1f) : new(0.56f, 0.8f, 0.06f), Center = new(0, 1.05f, 0) }).Object.Add(new Hittable());
            if (!large) o.Add("Head").Add(new BoxCollider { Size = new(0.24f, 0.28f, 0.06f), Center = new(0, 1.62f, 0) }).Object.Add(new Hittable { bodyPartType = BodyPartType.Head });
        });
        return id;
    }

    /// <summary>
    /// The entry stays in the list, so later ids still match their index and Count does not drop.
    /// </summary>
    public void Remove(int id) => all[id - First].Object.Destroy();

    public void Hit(HitParams hitParams) => all[hitParams.OwnerId - First].Take(hitParams);

    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => true;
    /// <summary>
    /// As unsigned, an id below First wraps to a huge number, so one comparison checks both ends:
    /// 99 gives -1 and fails.
    /// </summary>
    public bool IsContainsParentId(int id) => (uint)(id - First) < (uint)all.Count;
    public bool IsContainsChildId(int id) => false;
    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) => withIDs.Clear();

    public bool GetChildrensIds(int id, out List<int>? ids)
    {
        ids = null;
        return false;
    }

    private static Shape Draw()
    {
        var mesh = new Mesh();
        mesh.Box(new(-0.28f, 0.65f, -0.03f), new(0.28f, 1.45f, 0.03f), Mesh.Rgb(0xF1E8D8, 255));
        mesh.Box(new(-0.12f, 1.48f, -0.03f), new(0.12f, 1.76f, 0.03f), Mesh.Rgb(0xE5342B, 255));
        mesh.Box(new(-0.10f, 1.00f, -0.04f), new(0.10f, 1.20f, 0.02f), Mesh.Rgb(0xE5342B, 255));
        mesh.Box(new(-0.03f, 0, -0.03f), new(0.03f, 0.65f, 0.03f), Mesh.Rgb(0x7A5A3C, 255));
        return new Shape(mesh, Material.Plain);
    }
}

internal sealed class Target : Component, IWithID
{
    public int ID { get; init; }
    public List<float> Damages { get; } = [];
    public int Hits => Damages.Count;
    public int HeadHits { get; private set; }
    private Vector3 lastHit;

    public void Take(HitParams hit)
    {
        Damages.Add(hit.Damage);
        lastHit = hit.HitPos;
        // 1.47 lies between the body's top at 1.45 and the head's bottom at 1.48, for a board
        // placed at height 0.
        if (hit.HitPos.Y > 1.47f) HeadHits++;
    }

    public float LastDistance(IPlayerManager player) => Vector3.Distance(lastHit, player.GetCurrentPlayerPresenter().GetMuzzleTransform()!.Position) + 1;
}

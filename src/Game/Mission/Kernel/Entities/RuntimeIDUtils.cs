namespace Ostrel.Zelkor.Mission;

public static class RuntimeIDUtils
{
    /// <summary>The answer of managers to <see cref="ICheckID.GetIDsInSphereNonAlloc"/>. The surface of the sphere counts as inside.</summary>
    public static void GetIDsInSphereNonAlloc<T>(List<T> containers, Vector3 center, float radius, List<int> withIDs) where T : IInstancedID
    {
        withIDs.Clear();
        foreach (var container in containers)
            if (Vector3.Distance(container.GetInstancePosition(), center) <= radius) withIDs.Add(container.GetInstanceID());
    }
}

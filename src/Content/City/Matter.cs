namespace Ostrel.Zelkor.Content;

/// <summary>What things in the city are made of, for the effects and sounds of touching them.</summary>
internal enum Matter { Stone, Earth, Wood, Metal, Sand, Water }

internal static class Matters
{
    /// <summary>The matter of a thing at a point of its surface.</summary>
    public static Matter Of(Collider thing, Vector3 at)
    {
        var layer = thing.Object.Layer;
        // Only trunks have capsules as colliders.
        if (layer == GameLayers.Props && thing is CapsuleCollider) return Matter.Wood;
        if (layer == GameLayers.Props || layer == GameLayers.Vehicles) return Matter.Metal;
        if (layer != GameLayers.City || thing is not MeshCollider || World.Current.Scenes.Find(SceneNames.PortMarisol) is not { IsLoaded: true })
            return Matter.Stone;
        return TownGrowth.Ground.MaterialAt(at) switch
        {
            Ground.Grass or Ground.Earth => Matter.Earth,
            Ground.Sand => Matter.Sand,
            Ground.Planks => Matter.Wood,
            _ => Matter.Stone,
        };
    }
}

namespace Ostrel.Zelkor.Content;

/// <summary>What things in the city are made of, for whoever sees or hears them being touched.</summary>
internal enum Matter { Stone, Earth, Wood, Metal, Sand, Water }

internal static class Matters
{
    /// <summary>Of a thing at a place on it.</summary>
    public static Matter Of(Collider thing, Vector3 at)
    {
        var layer = thing.Object.Layer;
        // Of all that stands in the streets only trunks are round.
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

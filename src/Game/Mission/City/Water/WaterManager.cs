/*
 * Answers where water is and how deep a point lies in it, from a list of areas that AddBounds
 * fills, also when a location has loaded. Position queries go through Find, and the surface height
 * of the area found is compared with three offsets to tell wading, swimming and diving apart. The
 * underwater view and the boat effects are handed on to other services. The effect calls share one
 * parameter object, which Set refills just before each of them.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ILoadSceneManager))]
public sealed class WaterManager : Behaviour, IWaterManager, IPostResolved
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IUnderwaterVisualEffect underwaterVisualEffect = null!;
    [Inject] private IVFXManager vfxManager = null!;

    private readonly List<IWaterBounds> waterAreas = [];
    private readonly BoatEffectsParentedVFXParameters parentedBoatVFXParameters = new();
    private bool currentUnderwaterEffectStatus;

    /// <summary>Depths in metres.</summary>
    internal float
        walkOffset, // from which on somebody wades
        swimOffset, // from which on he swims
        underwaterOffset; // from which on he is under water

    /// <summary>Metres above the swimming height at which a swimmer can still grip an edge to climb out.</summary>
    internal float getOutOffset;

    internal bool findWaterOnStart = true;

    public void PostResolved()
    {
        // The depth classes are tested in this order, so the offsets must not decrease. Equal ones
        // are allowed and leave the class between them empty.
        if (walkOffset > swimOffset || swimOffset > underwaterOffset) throw new AuthoringException("WaterManager: incorrect offset parameters");
        if (findWaterOnStart) loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);
    }

    public WaterInteractionType GetWaterInteractionType(Vector3 position) => GetWaterInteractionType(position, out _);

    public WaterInteractionType GetWaterInteractionType(Vector3 position, out float waterHeight)
    {
        // With a surface at 10 and offsets of 0.5, 1.2 and 1.8, a point at 9.6 gives None, 9 gives
        // Walking, 8.5 gives Swiming and 8 gives Underwater. None therefore covers shallow water
        // too, and waterHeight is then still the surface.
        if (!IsInWater(position, out waterHeight) || position.Y > waterHeight - walkOffset) return WaterInteractionType.None;
        return position.Y > waterHeight - swimOffset ? WaterInteractionType.Walking
            : position.Y > waterHeight - underwaterOffset ? WaterInteractionType.Swiming
            : WaterInteractionType.Underwater;
    }

    public bool IsInWater(Vector3 position) => Find(position) is not null;

    public bool IsInWater(Vector3 position, out float deepValue)
    {
        // Set first, because the call below is skipped when no area holds the point.
        deepValue = 0;
        return Find(position)?.GetWaterInteraction(position, out deepValue) ?? false;
    }

    public void AddBounds(IWaterBounds bounds) => waterAreas.Add(bounds);

    public bool GetWaterLevelWithSwimOffset(Vector3 position, out float waterHeight)
    {
        var isInWater = IsInWater(position, out waterHeight);
        // A surface at 10 and a swimOffset of 1.2 give 8.8; outside water the height stays 0.
        if (isInWater) waterHeight -= swimOffset;
        return isInWater;
    }

    public void ToggleUnderwaterEffect(bool status)
    {
        if (status == currentUnderwaterEffectStatus) return;
        currentUnderwaterEffectStatus = status;
        underwaterVisualEffect.ToggleUnderwaterEffect(status);
    }

    public float GetOutOffset() => getOutOffset;

    public float GetWaterPointDistanceToSurface(Vector3 position, Vector3 direction) =>
        Find(position)?.GetWaterInteraction(position, direction, out _) ?? 0;

    public void PlayWaterVFX(WaterEffectType effectType, Transform parent, Vector3 velocity)
    {
        if (Set(effectType, parent, velocity)) vfxManager.PlayEffect(parentedBoatVFXParameters);
    }

    public void EmitWaterVFX(WaterEffectType effectType, Transform parent, Vector3 velocity)
    {
        if (Set(effectType, parent, velocity)) vfxManager.EmitEffect(parentedBoatVFXParameters);
    }

    public void StopWaterVFX(WaterEffectType effectType, Transform parent)
    {
        if (Set(effectType, parent, Vector3.Zero)) vfxManager.StopEffect(parentedBoatVFXParameters);
    }

    private bool Set(WaterEffectType effectType, Transform parent, Vector3 velocity)
    {
        if (effectType == WaterEffectType.none) return false;
        // Any type other than none and WaterTrail ends up as the spray.
        parentedBoatVFXParameters.Set(effectType == WaterEffectType.WaterTrail ? VisualEffectType.BoatTrailEffect : VisualEffectType.BoatWaterSprayEffect,
            parent);
        parentedBoatVFXParameters.Set(velocity);
        return true;
    }

    /// <summary>Where waters overlap, the one that was added first counts.</summary>
    private IWaterBounds? Find(Vector3 position)
    {
        foreach (var area in waterAreas)
            if (area.Contains(position)) return area;
        return null;
    }

    private void OnSceneLoaded(SceneEventParametrs loaded)
    {
        // Other kinds of scene, and locations without a helper, add no water.
        if (loaded.SceneContainer is not { SceneType: SceneType.Location } || World.Scenes.Find<WaterHelper>() is not { } helper) return;
        foreach (var bounds in helper.bounds)
        {
            AddBounds(bounds);
            // The area stays in the list, so Find still asks it after its object is switched off.
            // The helper's own object is left active.
            if (bounds.Object != helper.Object) bounds.Object.IsActive = false;
        }
    }
}

/*
 * DrawShadow only stores the pose and settings in the record of the id; OnLateFrame then places
 * and fades the records that are still fresh and returns the views of stale ones to the pool. A
 * record stays fresh for ShadowLifeTime after its last DrawShadow. PostResolved fills the table of
 * shapes that Update reads, so it has to run before a shadow is updated.
 */
using System.Runtime.InteropServices;

namespace Ostrel.Zelkor.Mission;

/// <summary>Keeps up to fifty soft spots of shadow on the ground. They follow its slope, and fade when the thing rises above it.</summary>
[PostResolveDependency(typeof(IPoolManager))]
public sealed class FakeShadowManager : Behaviour, IFakeShadowManager, IPostResolved
{
    private const int MaxShadows = 50;
    /// <summary>
    /// The ray starts 1 above the shadow's place and is 2 long, so it reaches ground up to 1 below
    /// that place.
    /// </summary>
    private const float RayLength = 2, CastOffset = 1, OffsetShadow = 0.01f;
    private const float ShadowLifeTime = 0.2f;
    private const float ShadowRotationSpeed = 7, ShadowAlphaSpeed = 10;
    private const float CameraFadeDistance = 35, DotFadeMin = 0.7f;

    internal Template shadowPrefab = null!;
    internal LayerMask castMask = LayerMask.All;
    internal List<SpriteShadowPrototype> shadowsImage = [];

    private readonly Dictionary<ShadowPrototype, Shape> spriteByPrototype = [];
    private readonly List<ShadowContainer> shadows = new(MaxShadows);

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private ICameraManager cameraManager = null!;

    public void PostResolved()
    {
        // Add throws if two images share a prototype.
        foreach (var image in shadowsImage) spriteByPrototype.Add(image.Prototype, image.Image);
        foreach (var shadow in shadows) poolManager.ReturnToPool(shadow.Render);
        shadows.Clear();
    }

    public void DrawShadow(int id, FakeShadowRuntimeData runtimeData, FakeShadowSettings settings)
    {
        var at = Find(id);
        if (at < 0)
        {
            // A new id is dropped silently while the list is full; a later call gets in once
            // another shadow has expired.
            if (shadows.Count >= MaxShadows) return;
            var render = poolManager.GetFromPool<MeshView>(shadowPrefab);
            // The shape faces along z, so a quarter turn about x lays it flat. Update turns it on
            // from this pose.
            render.Transform.Rotation = runtimeData.TargetRot * Maths.Euler(90, 0, 0);
            render["Opacity"] = 0;
            at = shadows.Count;
            shadows.Add(new(id, render));
        }
        // ShadowContainer is a struct, so the indexer would give a copy and the writes would be
        // lost. Take the reference only after Add, which may move the list's storage.
        ref var shadow = ref CollectionsMarshal.AsSpan(shadows)[at];
        (shadow.Data, shadow.Settings, shadow.LastUpdatedTime) = (runtimeData, settings, Time.Now);
    }

    protected override void OnCheck() => Require(shadowPrefab?.Sample.Get<MeshView>() is not null);

    protected override void OnLateFrame()
    {
        // Runs backwards so that RemoveAt does not make the loop skip a record.
        for (var i = shadows.Count - 1; i >= 0; i--)
        {
            if (Time.Now - shadows[i].LastUpdatedTime <= ShadowLifeTime)
            {
                Update(ref CollectionsMarshal.AsSpan(shadows)[i]);
                continue;
            }
            poolManager.ReturnToPool(shadows[i].Render);
            shadows.RemoveAt(i);
        }
    }

    private int Find(int id)
    {
        for (var i = 0; i < shadows.Count; i++)
            if (shadows[i].Id == id) return i;
        return -1;
    }

    private void Update(ref ShadowContainer shadow)
    {
        var (data, settings, render) = (shadow.Data, shadow.Settings, shadow.Render);
        var place = data.TargetPos + Vector3.Transform(settings.Offset, data.TargetRot);
        // Throws if shadowsImage has no entry for the prototype.
        var image = spriteByPrototype[settings.Prototype];
        if (render.Shape != image) render.Shape = image;
        render.Transform.LocalScale = settings.Scale;
        render.Transform.Position = place;
        var isOnGround = Physics.Ray(place + new Vector3(0, CastOffset, 0), -Vector3.UnitY, RayLength, out var hit, castMask);
        if (isOnGround)
        {
            // Points the shape's z into the ground. The clamp keeps a long frame from turning past
            // the target: 0.2 s * 7 = 1.4 becomes 1.
            var flat = Maths.LookRotation(-hit.Normal, data.TargetForward, render.Transform.Rotation);
            render.Transform.Place(hit.Point + new Vector3(0, OffsetShadow, 0),
                Quaternion.Lerp(render.Transform.Rotation, flat, Maths.Clamp01(Time.Delta * ShadowRotationSpeed)));
            shadow.LastAlpha = Maths.Lerp(shadow.LastAlpha, StrengthOf(settings, hit), Time.Delta * ShadowAlphaSpeed);
        }
        // When ground is found or lost, this discards the alpha just computed, so a shadow that
        // reappears fades in from 0.
        if (isOnGround != render.IsEnabled) (render.IsEnabled, shadow.LastAlpha) = (isOnGround, 0);
        render["Opacity"] = shadow.LastAlpha;
    }

    /// <summary>
    /// The weakest limit wins. With MaxAlpha 0.6, a normal whose Y is 0.85 gives 0.5, and ground
    /// hit at distance 1.25, which is 0.25 below the place, gives 0.75, so the strength is 0.5.
    /// </summary>
    private float StrengthOf(in FakeShadowSettings settings, in Hit ground)
    {
        var strength = MathF.Min(settings.MaxAlpha, MathF.Min(
            Maths.InverseLerp(DotFadeMin, 1, ground.Normal.Y),
            Maths.InverseLerp(1, 0, ground.Distance - CastOffset)));
        return settings.FadeByCameraDistance
            ? MathF.Min(strength, Maths.InverseLerp(0, CameraFadeDistance, Vector3.Distance(cameraManager.GetGameCameraPosition(), ground.Point)))
            : strength;
    }

    private struct ShadowContainer(int id, MeshView render)
    {
        public readonly int Id = id;
        public readonly MeshView Render = render;
        public FakeShadowRuntimeData Data;
        public FakeShadowSettings Settings;
        public float LastUpdatedTime, LastAlpha;
    }
}

/// <summary>What a kind of shadow looks like: a flat shape that faces along z.</summary>
public sealed record SpriteShadowPrototype(Shape Image, ShadowPrototype Prototype);

/*
 * Passes each emit, play or stop request to the effect registered under the parameters' key, and
 * does nothing when that key is empty, None or unknown. PostResolved has to run first: it hands
 * the pool to the effects and fills the lookup and the list of those that OnLateFrame updates.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The catalogue of a scene's effects, by key. If a key is defined twice, the first one counts.</summary>
[PostResolveDependency(typeof(IPoolManager))]
public sealed class VFXManager : Behaviour, IVFXManager, IPostResolved
{
    [Inject] private IPoolManager poolManager = null!;

    private readonly Dictionary<string, BaseVFX> indexMap = [];
    private readonly List<BaseVFX> updatables = [];

    internal BaseVFX[] effects = [];

    public void PostResolved()
    {
        foreach (var effect in effects)
        {
            effect.Init(poolManager);
            indexMap.TryAdd(effect.Type, effect);
            // An effect whose key was already taken stays out of the map, yet is still initialised
            // and updated here.
            if (effect.NeedUpdate) updatables.Add(effect);
        }
    }

    public void EmitEffect(VFXParameters incParameters) => Find(incParameters)?.EmitEffect(incParameters);
    public void PlayEffect(VFXParameters incParameters) => Find(incParameters)?.PlayEffect(incParameters);
    public void StopEffect(VFXParameters incParameters) => Find(incParameters)?.StopEffect(incParameters);

    protected override void OnLateFrame()
    {
        foreach (var effect in updatables) effect.UpdateEffect();
    }

    private BaseVFX? Find(VFXParameters parameters) =>
        string.IsNullOrEmpty(parameters.Type) || parameters.Type == VisualEffectType.None ? null : indexMap.GetValueOrDefault(parameters.Type);
}

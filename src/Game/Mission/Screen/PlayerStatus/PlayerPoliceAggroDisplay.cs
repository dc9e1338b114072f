namespace Ostrel.Zelkor.Mission;

/// <summary>Lets a star blink.</summary>
public interface IBlinkAnimator
{
    bool Blink { set; }
}

/// <summary>One wanted star.</summary>
public readonly record struct PoliceAggroContainer(Element policeAggroIcon, IBlinkAnimator? PoliceAggroAnimator);

/// <summary>The wanted stars. They blink while the police have lost the player.</summary>
[PostResolveDependency(typeof(IPoliceManager))]
public sealed class PlayerPoliceAggroDisplay : Behaviour, IBean, IPostResolved
{
    internal PoliceAggroContainer[] policeAggroObjects = [];

    /// <summary>The plate behind the stars, shown only with them.</summary>
    internal Element? plate;

    [Inject] private IPoliceManager policeManager = null!;

    public void PostResolved()
    {
        Show(0);
        policeManager.AddListener<PoliceStarsChangeEvent>(OnStarsChanged, EventContextType.Scene);
        policeManager.AddListener<PolicePlayerInSearchRadiusEvent>(OnSearched, EventContextType.Scene);
    }

    private void OnStarsChanged(PoliceEventParametrs parametrs) => Show(parametrs.CurrentStars);

    private void OnSearched(PoliceEventParametrs parametrs)
    {
        // Hidden stars blink as well: otherwise a new one would blink out of time with the others.
        foreach (var (_, animator) in policeAggroObjects)
            if (animator is not null) animator.Blink = !parametrs.PlayerInSearchRadius;
    }

    private void Show(int stars)
    {
        for (var i = 0; i < policeAggroObjects.Length; i++) policeAggroObjects[i].policeAggroIcon.Show(i < stars);
        plate?.Show(stars > 0);
    }
}

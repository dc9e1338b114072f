namespace Ostrel.Zelkor.Mission;

/// <summary>
/// A prop that costs next to nothing while it stands: a collider and a piece of the scenery. Once something disturbs it, it becomes a body
/// that falls, rolls or flies. When it is hidden, it is repaired and put back in its place.
/// </summary>
public class PseudoDynamicObject : Behaviour, IWithID, IContactListener
{
    private const float Drag = 0.2f, AngularDrag = 0.1f;

    /// <summary>The push of somebody who runs into things on foot, in newton seconds.</summary>
    private const float ImpulseOnFoot = 150;

    /// <summary>Newton seconds. Weaker pushes do not move the prop.</summary>
    internal float StayImpulse = 100;

    internal int bodyMass = 100;
    internal PDOPart[] pdoParts = [];
    private PDOEffect[] onTurnDynamicEffects = [];

    /// <summary>Leads people's paths around the prop while it stands.</summary>
    internal NavObstacle? navMeshObstacle;

    /// <summary>Whether physics check the prop's whole path, so that it cannot pass through thin walls when it moves fast.</summary>
    internal bool isContinuous;

    /// <summary>The name of its kind in the player's statistics: "PDO/Pillar", "PDO/TrashCan", "PDO/Fence" or nothing.</summary>
    internal string nameForAchievements = "";

    private PDOSource? source;
    private CollisionEnterFilter? collisionEnterFilter;

    private Vector3 initialPosition;
    private Quaternion initialRotation;

    public int ID { get; private set; }

    /// <summary>Whether the prop has given way. Only then does it have a body.</summary>
    public bool IsAlreadyDynamic => RigidbodyInstance is not null;

    public Body? RigidbodyInstance { get; private set; }
    public int BodyMass => bodyMass;
    public string NameForAchievements => nameForAchievements;

    /// <summary>The balloon that lifts it, if any.</summary>
    internal AerostatController? AerostatController { get; set; }

    /// <summary>Whether somebody who runs into it knocks it over.</summary>
    internal bool GivesWay => StayImpulse < ImpulseOnFoot;

    internal bool WishedActive { get; set; }

    private protected PDOServices Services { get; private set; } = null!;
    private protected SimpleDirectedVFXParameters SimpleEffectParameters => field ??= new();

    public virtual PDOType GetPDOType() => PDOType.Simple;

    public void SetSource(PDOSource newSource) => source = newSource;

    /// <summary>Replaces what is seen and heard when the prop gives way.</summary>
    public void SetEffects(PDOEffect[] effects) => onTurnDynamicEffects = effects;

    /// <summary>Once, when the location has loaded.</summary>
    internal virtual void SetUpPDO(PDOServices services)
    {
        Services = services;
        ID = services.GeneratorID.GetUniqueID();
        (initialPosition, initialRotation) = (Transform.Position, Transform.Rotation);
        // Physics finds the prop through the topmost object of what was hit.
        Object.Parent = null;
        (source ?? Need<PDOSource>()).Init(ID, Transform);
        if (Get<Collider>() is { } collider) collider.GivesWay = GivesWay;
    }

    /// <summary>Shows the prop where it was placed, or hides it.</summary>
    internal virtual void TogglePDO(bool status)
    {
        WishedActive = status;
        Services.PdoReceiver.OnTogglePDO(this, status);
        Object.IsActive = status;
        if (!status) ResetPDO();
    }

    /// <summary>Shows or hides the prop, as was last asked. False if there was nothing to change.</summary>
    internal bool ApplyWishedActive()
    {
        if (Object.IsActive == WishedActive) return false;
        TogglePDO(WishedActive);
        return true;
    }

    /// <summary>Sets the prop free to move, with the effects that are seen and heard then. It may be free already.</summary>
    public void SetUpRigidBody()
    {
        if (IsAlreadyDynamic) return;
        foreach (var part in pdoParts) ShowMovingCopy(part);
        RigidbodyInstance = Object.Add(new Body { Mass = bodyMass, Drag = Drag, AngularDrag = AngularDrag, IsContinuous = isContinuous });
        navMeshObstacle?.IsEnabled = false;
        foreach (var effect in onTurnDynamicEffects)
        {
            var place = effect.OnTurnDynamicVFXPlace;
            SimpleEffectParameters.Set(effect.OnTurnDynamicVFXType);
            SimpleEffectParameters.Set(place.Position, place.Forward);
            Services.VFXManager.PlayEffect(SimpleEffectParameters);
            Services.SoundManager.Play(effect.OnTurnDynamicSound, place.Position, 0);
        }
        Services.PdoReceiver.OnPDOBecomeDynamic(this);
    }

    /// <summary>Calculates the prop's movement more exactly, which sudden jerks need.</summary>
    public void SetPhysicsHighPrecision(bool isOn)
    {
        if (RigidbodyInstance is { } body) body.IsContinuous = isOn || isContinuous;
    }

    protected internal virtual void ResetPDO()
    {
        if (RigidbodyInstance is { } body)
        {
            body.Remove();
            RigidbodyInstance = null;
            Transform.Place(initialPosition, initialRotation);
        }
        foreach (var part in pdoParts)
        {
            Services.PoolManager.ReturnToPool(part.TemplateInstance);
            part.TemplateInstance = null;
            part.Renderer.IsEnabled = true;
        }
        navMeshObstacle?.IsEnabled = true;
    }

    /// <summary>Hides the prop with all its parts. When its sector becomes active again, the prop is back and whole.</summary>
    private protected void Vanish()
    {
        // Standing props can still be seen from far away, but a broken one must not.
        foreach (var part in pdoParts) part.Renderer.IsEnabled = false;
        TogglePDO(false);
    }

    protected override void OnCheck()
    {
        Require(StayImpulse > 0 && bodyMass > 0);
        Require(Get<PDOSource>() is not null);
    }

    void IContactListener.OnContactEnter(Contact contact)
    {
        if (IsAlreadyDynamic || Services is null || contact.Impulse.Length() < StayImpulse) return;
        (collisionEnterFilter ??= new()).Send(ID, contact.OtherRoot.IdOf(), contact, Services.UniversalDialer);
    }

    private void ShowMovingCopy(PDOPart part)
    {
        var place = part.Renderer.Transform;
        var copy = part.TemplateInstance = Services.PoolManager.GetFromPool<MeshView>(Services.SubRendererTemplate, place.Position, place.Rotation);
        copy.Object.Parent = place.Object;
        copy.Transform.LocalScale = Vector3.One;
        part.Renderer.LendLook(copy);
        if (part.MeshVariables.Length > 1) copy.Shape = World.Random.Pick(part.MeshVariables);
        part.Renderer.IsEnabled = false;
    }
}

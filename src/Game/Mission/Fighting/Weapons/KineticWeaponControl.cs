namespace Ostrel.Zelkor.Mission;

/// <summary>Draws what the crosshair is on to a place before the camera, holds it there, and hurls it away when the trigger is released.</summary>
public sealed class KineticWeaponControl : WeaponTypeControl
{
    private const float
        DistanceToTarget = 10, // metres from the camera to the point where a thing is held
        DistanceToThrow = 60, // metres from the camera to the point at which it is thrown
        PushDistanceCoef = 50, // metres per second of a thrown thing
        MinDistanceToCrosshair = 0.5f, // metres from the holding point within which a thing has arrived
        DistanceVelocityCoef = 5, // metres per second for each metre to the holding point
        MaxVelocity = 20; // metres per second; a held thing that has to move faster slips from the beam

    /// <summary>When the flight of a thrown thing counts as over.</summary>
    private const float
        SlowSpeed = 3, // metres per second
        LongestThrow = 6; // seconds

    private readonly List<Thrown> thrown = [];

    [Inject] private IStatusEffectManager statusEffectManager = null!;
    [Inject] private ICameraManager camera = null!;
    [Inject] private IUniversalDialer dialer = null!;

    private int shotSoundId = -1, grabId = -1;
    private bool grabbed;
    private float decreaseKineticAmmoTime;

    public override WeaponType GetWeaponType() => WeaponType.Kinetic;
    public override bool IsHaveActivity() => thrown.Count > 0;

    /// <summary>While the beam holds somebody, the crosshair shows where he goes, and not who else stands near.</summary>
    public override (int Id, Vector3 Place) GetMeant() => grabId == -1 ? base.GetMeant() : (-1, default);

    /// <summary>A click that came too early does not count: nobody would let go of what the beam catches.</summary>
    public override bool IsNeedShot() => IsEquipped() && GetInputState();

    public override void InputChanged(bool state)
    {
        if (state) decreaseKineticAmmoTime = Time.Now;
        base.InputChanged(state);
    }

    public override void StopAttack()
    {
        base.StopAttack();
        if (grabId != -1) GrabProcess(true);
        StopHolding();
    }

    private protected override void MakeCriminal() { }
    private protected override bool IsCooldown() => false;

    private protected override void DecreaseAmmo()
    {
        var count = Maths.Round((Time.Now - decreaseKineticAmmoTime) * RangeWeapon.FireRate);
        if (count < 1) return;
        decreaseKineticAmmoTime = Time.Now;
        GetAmmo().DecreaseAmmo(count);
    }

    private protected override void Attack()
    {
        var muzzles = Muzzles();
        for (var i = 0; i < muzzles.Count; i++)
        {
            var (muzzle, point) = (muzzles[i], default(Vector3?));
            if (grabId == -1)
            {
                var ray = GetCameraUseDirection(muzzle) * ShotUtils.MaxRayLength;
                var aim = ShotUtils.MakePreshot(GetModificator(), muzzle.Position, ray, GetConfig().GetShootLayerMask(), useRaycastOffset: false);
                (grabId, grabbed, point) = (aim.ShootedHittableID, false, aim.HitPosition);
            }
            if (grabId == -1) continue;
            GrabProcess(false);
            if (grabId == -1) continue;
            if (shotSoundId == -1 && RangeWeapon is IKineticWeapon { HoldSound: var hold }) shotSoundId = SoundManager.Play(hold, muzzle, 0);
            var place = point ?? dialer.Dial<ITelekinesisReactable>(grabId).GetTransformForGrab(grabId)?.Position ?? muzzle.Position;
            statusEffectManager.AddStatus(RangeWeapon.StatusEffectType, grabId, PlayerManager.GetPlayerID(), place);
        }
    }

    /// <summary>Draws the beam from the muzzles to the thing that it holds.</summary>
    private protected override void UpdateAction()
    {
        if (grabId == -1 || dialer.Dial<ITelekinesisReactable>(grabId).GetTransformForGrab(grabId) is not { } held) return;
        var muzzles = Muzzles();
        for (var i = 0; i < muzzles.Count; i++)
        {
            var way = held.Position - muzzles[i].Position;
            TracerParameter.Set(RangeWeapon.TracerType, muzzles[i].Object.Id);
            TracerParameter.Set(muzzles[i].Position, Maths.Normalise(way), way.Length(), muzzles[i], RangeWeapon.TracerWidth);
            VFXManager.EmitEffect(TracerParameter);
        }
    }

    private protected override void FixedUpdateAction()
    {
        base.FixedUpdateAction();
        for (var i = thrown.Count - 1; i >= 0; i--) Follow(i);
    }

    private void GrabProcess(bool isLastGrabUpdate)
    {
        var target = camera.GetGameCameraPosition() + camera.GetGameCameraForward() * (isLastGrabUpdate ? DistanceToThrow : DistanceToTarget);
        var reactor = dialer.Dial<ITelekinesisReactable>(grabId);
        if (reactor.GetTransformForGrab(grabId) is not { } held)
        {
            StopHolding();
            return;
        }
        var way = target - held.Position;
        if (isLastGrabUpdate)
        {
            Throw(reactor, held, Maths.Normalise(way) * PushDistanceCoef);
            return;
        }
        var velocity = way * DistanceVelocityCoef;
        if (way.Length() <= MinDistanceToCrosshair) (grabbed, velocity) = (true, Vector3.Zero);
        // A thing that is dragged too fast slips away.
        else if (grabbed && velocity.Length() > MaxVelocity)
        {
            LetGo(reactor);
            return;
        }
        if (!reactor.Grab(grabId, velocity)) LetGo(reactor);
    }

    private void Throw(ITelekinesisReactable reactor, Transform held, Vector3 velocity)
    {
        var id = grabId;
        reactor.Push(id, velocity);
        StopHolding();
        thrown.RemoveAll(other => other.Id == id);
        thrown.Add(new(id, held.Position, Time.Now));
        var muzzles = Muzzles();
        for (var i = 0; i < muzzles.Count; i++) SoundManager.Play(RangeWeapon.ShootSound, muzzles[i], 0);
    }

    private void LetGo(ITelekinesisReactable reactor)
    {
        reactor.GrabEnd(grabId);
        StopHolding();
    }

    private void StopHolding()
    {
        if (shotSoundId != -1) SoundManager.Stop(shotSoundId);
        (grabId, grabbed, shotSoundId) = (-1, false, -1);
    }

    /// <summary>Tells the owner of a thrown thing when its flight is over.</summary>
    private void Follow(int index)
    {
        var (id, before, since) = thrown[index];
        var reactor = dialer.Dial<ITelekinesisReactable>(id);
        var place = reactor.GetTransformForGrab(id)?.Position;
        if (id != grabId && place is { } now && Time.Now - since < LongestThrow
            && (Time.Now - since < 2 * Clock.Step || Vector3.Distance(now, before) > SlowSpeed * Clock.Step))
        {
            thrown[index] = new(id, now, since);
            return;
        }
        thrown.RemoveAt(index);
        if (id != grabId) reactor.GrabEnd(id);
    }

    private readonly record struct Thrown(int Id, Vector3 Before, float Since);
}

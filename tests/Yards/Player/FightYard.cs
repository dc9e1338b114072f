namespace Ostrel.Zelkor.Yards;

/// <summary>Three people who take what comes, to try fists on.</summary>
[Yard("Fight")]
public sealed class FightYard : Yard
{
    private const string Fists = "Fists";

    private PlayerManager player = null!;
    private DefaultPlayerActor onFoot = null!;
    private Boxers boxers = null!;
    private IInputManager inputs = null!;
    private ICameraManager cameras = null!;

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        scene.AddBeans("World", new PoolManager(), new UniversalDialer(), new SkinnedMeshCombiner(), new ShortMemory());
        scene.AddBeans("Belongings", new SlotsManager(), new StorageManager(), new DatabaseManager
        {
            weaponDatabase = { entities = [new FistWeaponInfo { weaponName = Fists, damage = 10, damageType = DamageType.Blunt, meleeFightMoveInfos = [Move(Clips.Jab, HumanBone.LeftHand), Move(Clips.Cross, HumanBone.RightHand)] }] },
            clothesDatabase = { entities = [.. Wardrobe.All] },
        }, new InventoryManager
        {
            defaultWeapons = [Fists], usableMedKit = new(), usableArmor = new(), usableRepairKit = new(), usableStaminaKit = new(),
            usableInfantryParachute = new(), usableControllableParachute = new(), usableGlider = new(),
        });
        inputs = scene.AddBeans("Input", new InputManager()).Need<InputManager>();
        cameras = scene.AddBeans("Camera", CameraRig.Build).Need<CameraManager>();
        player = scene.AddBeans("Player", PlayerRig.Add).Need<PlayerManager>();
        onFoot = scene.AddBeans("Actors", ActorRig.Add).Need<DefaultPlayerActor>();
        boxers = scene.AddBeans("Boxers", new Boxers()).Need<Boxers>();
    }

    private static MeleeFightMoveInfo Move(AnimationClip strike, HumanBone with) =>
        new() { hitAnimation = strike, idleAnimation = FootClips.FightGuard, attackBone = with, moveShift = 1.2f, hitTimePercent = 0.4f };

    [Fact]
    public void Closes_in_on_whom_he_looks_at_and_hits_him_once_a_blow()
    {
        var (near, ahead) = (boxers.Place(new(-1.6f, 0, -1)), boxers.Place(new(0.4f, 0, 3.5f)));
        Run(0.5f);
        inputs.RaiseInputEvent(InputType.Shoot, 1);
        RunUntil(() => boxers.HitsOn(ahead) == 2, within: 4);
        Assert.Equal(0, boxers.HitsOn(near));
        Assert.Equal(20, boxers.DamageTo(ahead));
        Assert.InRange(Vector3.Distance(player.GetPlayerPosition(), new(0.4f, 0, 3.5f)), 0.6f, 1.3f);

        // Who walks on does not go on fighting.
        inputs.RaiseInputEvent(InputType.Shoot, 0);
        inputs.RaiseInputEvent(InputType.VerticalMove, -1);
        Run(1.5f);
        Assert.False(onFoot.IsAttacking);
        Assert.True(player.GetPlayerPosition().Z < 1);
    }

    [Fact]
    public void Strikes_where_he_looks()
    {
        Run(0.3f);
        var view = cameras.GetGameCameraTransform();
        inputs.RaiseInputEvent(InputType.Horizontal, -900 / Controls.FastestTurn);
        Run(0.1f);
        inputs.RaiseInputEvent(InputType.Horizontal, 0);
        inputs.RaiseInputEvent(InputType.Shoot, 1);
        Run(0.5f);
        Assert.InRange(MathF.Abs(Maths.DeltaAngle(view.Euler.Y, 90)), 0, 5);
        Assert.InRange(MathF.Abs(Maths.DeltaAngle(player.GetPlayerTransform().Euler.Y, view.Euler.Y)), 0, 5);
    }

    [Theory]
    [InlineData(1.5f, 15, true)]
    [InlineData(2.5f, 5, true)]
    [InlineData(1.0f, 25, true)]
    [InlineData(1.5f, 25, false)]
    public void Weighs_direction_against_distance(float distance, float angle, bool wins)
    {
        var first = boxers.Place(Vector3.Transform(new(0, 0, 2), Maths.Euler(0, 20, 0)));
        var other = boxers.Place(Vector3.Transform(new(0, 0, distance), Maths.Euler(0, -angle, 0)));
        Run(0.3f);
        inputs.RaiseInputEvent(InputType.Aim, 1);
        RunUntil(() => boxers.HitsOn(first) + boxers.HitsOn(other) > 0, within: 3);
        Assert.Equal(wins, boxers.HitsOn(other) > 0);
    }

    protected override void Play()
    {
        if (boxers.Count == 0) foreach (var x in (float[])[-2, 0, 2]) boxers.Place(new(x, 0, 4));
    }

    /// <summary>People who stand, are hit and flinch.</summary>
    private sealed class Boxers : Behaviour, INPCManager, IMeleeHitReceiverManager
    {
        /// <summary>Ids that nobody else in the yard has.</summary>
        private const int First = 100;

        private readonly List<Boxer> all = [];

        public int Count => all.Count;
        public int HitsOn(int id) => all[id - First].Hits;
        public float DamageTo(int id) => all[id - First].Damage;

        public int Place(Vector3 at)
        {
            Object.Scene.Add("Boxer", o =>
            {
                o.At(at.X, at.Y, at.Z).Turned(0, 180, 0).Layer = GameLayers.People;
                o.Add(new CapsuleCollider { Radius = 0.28f, Height = 1.75f, Center = new(0, 0.875f, 0) });
                Casting.Gangster(all.Count % 2 == 1).Add(o, OnFoot.Controller);
                all.Add(o.Add(new Boxer()));
            });
            return First + all.Count - 1;
        }

        public void HitMelee(HitParams hitParams)
        {
            var boxer = all[hitParams.OwnerId - First];
            if (hitParams.Damage == 0) return;
            (boxer.Hits, boxer.Damage) = (boxer.Hits + 1, boxer.Damage + hitParams.Damage);
            boxer.GetAnimator().Fire(OnFoot.Struck);
        }

        public void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters)
        {
            presenters.Clear();
            for (var i = 0; i < all.Count; i++) presenters[First + i] = all[i];
        }

        public Transform? GetTargetTransform(int id) => IsContainsParentId(id) ? all[id - First].Transform : null;
        public bool IsContainsParentId(int id) => (uint)(id - First) < (uint)all.Count;
        public bool IsContainsChildId(int id) => false;
        public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) => withIDs.Clear();

        public bool GetChildrensIds(int id, out List<int>? ids)
        {
            ids = null;
            return false;
        }

        public bool IsMaxActiveNpcReached => false;
        public int GetNpcCount() => all.Count;
        public int SpawnSmartNPC(string npcName, Vector3 position, Quaternion rotation) => Place(position);
        public void RemoveAllNotQuestActorNPC() { }
        public void TakeControllAboveNPC(SceneObject npcModel, NPCStatus status) { }

        public bool TryRemoveNPCControl(int id, out NPCStatus status, out SceneObject npcModel)
        {
            (status, npcModel) = (null!, null!);
            return false;
        }

        public void DropNPCToRagdoll(int id, OrderExecute execute, Vector3 kickForce) { }
        public Surface GetHighFrictionMaterial() => new();
        public Surface GetZeroFrictionMaterial() => new();
        public LayerMask GetGroundLayerMask() => default;
        public void SetNPCBehaviour(int idNPC, NPCBehaviourType behaviourType) { }
        public void SetNPCCurrentHP(int idNPC, int hp) { }
        public void SetNPCRemovableInactiveSector(int idNPC, bool value) { }
        public NPCTarget GetBestTargetForNPC(int idNPC) => default;
        public Transform? GetBestTargetTransformForNPC(int idNPC) => null;
        public Transform? GetBestTargetTransformForNPC(int idNPC, out Vector3 shootOffset)
        {
            shootOffset = default;
            return null;
        }

        public bool IsNPCAllRight(int idNPC) => true;
        public bool IsNPCAlive(int idNPC) => true;
        public void SetMapIconForNPC(int idNPC, MapIconType iconType) { }
        public MapIconType GetMapIconTypeForNPC(int idNPC) => default;
        public void JumpAside(int id) { }
        public void PutNpcInCar(int idNpc, int idVehicle) { }
        public void AbortPutInCar(int idVehicle) { }
        public void AddTargetForTeammate(int targetId) { }
        public Transform? GetTeammateTransform() => null;
        public void RefreshTeammateHealth(float ratio) { }
        public void ClearAreaFromObject(int idObject, Vector3 worldPos, float radius) { }
        public bool ForcedRemoveObjectByID(int id) => false;
    }

    private sealed class Boxer : Behaviour, IBaseNPCPresenter
    {
        public int Hits;
        public float Damage;

        public Animator GetAnimator() => Need<Animator>();
        public Transform GetTransform() => Transform;
        public SceneObject GetModel() => Object;
        public ModelHelper GetModelHelper() => throw new NotSupportedException();
    }
}

using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Marks vehicles that nobody can drive: lorries and moored boats.</summary>
public sealed class WithoutKey : Behaviour;

/// <summary>Tells a player who tries to get into such a vehicle why he cannot.</summary>
[Screen(SceneNames.Mission)]
internal static class NoKey
{
    public static Element Make() => Layers(
        Plate(Row(16, Icon("lock", 28, Colours.Sun), Text("There is no key in it. The map shows what has one.", Letters.Label, Colours.Cream)), Ends.Both)
            .At(0.5f, 0.7f).Show(false).Out(out var plate)).Named("No key").With(new Watch { Plate = plate }).UnlessCovered(belongsToHud: true);

    private sealed class Watch : Behaviour, IBean
    {
        private const float Reach = 1.3f, ChestHeight = 1, Seconds = 3.5f;

        internal required Element Plate;

        [Inject] private ICurrentActorProcessor actors = null!;
        [Inject] private IVehicleEntrance vehicleEntrance = null!;

        private readonly Collider[] near = new Collider[16];
        private float shownUntil;

        /// <summary>Reads the key itself, because no button offers it here.</summary>
        protected override void OnFrame()
        {
            if (World.Part<Input>().IsPressed(Controls.KeyOf(InputType.Interact)) && actors.GetCurrentActor() is IDefaultPlayerActor
                && !vehicleEntrance.TryFindVehicle(out _) && IsBeside())
                shownUntil = Time.Now + Seconds;
            Plate.Show(Time.Now < shownUntil);
        }

        private bool IsBeside()
        {
            actors.GetPlayerPosition(out var player);
            foreach (var collider in near.AsSpan(0, Physics.Overlap(Form.Sphere(player + Vector3.UnitY * ChestHeight, Reach), near, GameLayers.Props)))
                if (collider.Object.Get<WithoutKey>() is not null) return true;
            return false;
        }
    }
}

namespace Ostrel.Zelkor.Global;

/// <summary>The size of a model that stands on a shelf, relative to its object.</summary>
public sealed class ShownSize : Component
{
    internal Vector3 Low, High;
}

/// <summary>How a body shows the clothes of one slot.</summary>
/// <param name="Middle">The middle of the part of the body that is in the picture.</param>
/// <param name="Height">The height of that part, in metres.</param>
/// <param name="Turned">Degrees by which the body is turned.</param>
/// <param name="Dressed">Other slots in which the body wears something.</param>
public readonly record struct WornView(ClothesSlot Slot, Vector3 Middle, float Height, float Turned, params ClothesSlot[] Dressed)
{
    /// <summary>The state of the body's animator.</summary>
    public string Pose { get; init; } = "Hang";
}

/// <summary>
/// Pictures of the things on a shelf. They stand on a wall beside the stage, one in each cell, and one camera draws them all. The chosen one turns.
/// </summary>
[PostResolveDependency(typeof(IPoolManager))]
public sealed class ShopShelf : Behaviour, IBean
{
    private const float Cell = 1, Filling = 0.86f, DegreesPerSecond = 40;

    /// <summary>Draws without perspective what stands below its object.</summary>
    internal CameraView camera = null!;

    /// <summary>A body without anything on, to hang clothes on.</summary>
    internal Template hanger = null!;

    /// <summary>The first one also serves all slots that are not listed.</summary>
    internal WornView[] wornViews = [];
    internal int columns = 6, pixelsOfCell = 224;
    internal Layer previewLayer;

    /// <summary>Degrees: things are seen a little from above and from the side.</summary>
    internal Vector3 tilt = new(12, -28, 0);

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    private readonly List<Place> places = [];
    private int rows = 1, inHand = -1;

    private readonly record struct Place(string Name, SceneObject? Model, Layer OwnLayer, Vector3 OwnScale, SceneObject Cell, SceneObject Pivot);

    /// <summary>The picture of the whole shelf; <see cref="PartOf"/> tells where an item lies in it.</summary>
    public Picture? Picture { get; private set; }

    /// <summary>Does nothing if the items are the same as before.</summary>
    public void Show(List<ShopItemInfoView> items)
    {
        if (places.Select(static place => place.Name).SequenceEqual(items.Select(static item => item.Name))) return;
        Clear();
        rows = Math.Max(1, (items.Count + columns - 1) / columns);
        var size = (Width: columns * pixelsOfCell, Height: rows * pixelsOfCell);
        if (camera.Target is not { } target || target.Height != size.Height)
        {
            camera.Target?.Release();
            camera.Target = new(size.Width, size.Height);
            Picture = Picture.Of(camera.Target);
        }
        camera.FlatSize = rows * Cell / 2;
        foreach (var item in items) places.Add(Put(item, places.Count));
        camera.Object.IsActive = true;
    }

    public void Clear()
    {
        foreach (var place in places)
        {
            if (place.Model.IsAlive)
            {
                // The model goes back to its pool, so it must be as it was.
                place.Model!.SetLayerOfAll(place.OwnLayer);
                place.Model.Transform.LocalScale = place.OwnScale;
                poolManager.ReturnToPool(place.Model);
            }
            place.Cell.Destroy();
        }
        places.Clear();
        inHand = -1;
        camera.Object.IsActive = false;
    }

    public bool HasPicture(int item) => places[item].Model is not null;

    /// <summary>Left, top, right and bottom, each 0 to 1.</summary>
    public Vector4 PartOf(int item)
    {
        var (column, row) = (item % columns, item / columns);
        return new(column / (float)columns, row / (float)rows, (column + 1) / (float)columns, (row + 1) / (float)rows);
    }

    public void TakeInHand(string name) => inHand = places.FindIndex(place => place.Name == name);

    /// <summary>Paints the model in the colours in which it is sold.</summary>
    public void Paint(SceneObject model, VehicleInfo vehicle)
    {
        if (vehicle.VehicleColors is not [var first, ..]) return;
        var palette = databaseManager.GetInfo<VehicleColorsInfo>(first).Palette;
        foreach (var view in model.FindAll<MeshView>(inactive: true)) view.Paint(palette.ColorRedChannel.Rgb, palette.ColorGreenChannel.Rgb);
    }

    protected override void OnCheck() => Require(camera is not null && hanger is not null && wornViews.Length > 0 && columns > 0);

    protected override void OnFrame()
    {
        for (var i = 0; i < places.Count; i++)
        {
            var pivot = places[i].Pivot.Transform;
            if (i == inHand) pivot.LocalRotation = Maths.Euler(0, DegreesPerSecond * Time.UnscaledDelta, 0) * pivot.LocalRotation;
            else if (pivot.LocalRotation != Quaternion.Identity) pivot.LocalRotation = Quaternion.Identity;
        }
    }

    private Place Put(ShopItemInfoView item, int index)
    {
        var (column, row) = (index % columns, index / columns);
        var cell = camera.Object.Add(item.Name).At((column - (columns - 1) / 2f) * Cell, ((rows - 1) / 2f - row) * Cell, 4);
        var info = databaseManager.GetInfo<ShopItemInfo>(item.Name);
        var clothes = info as ClothesInfo ?? (info is SupportItemInfo worn ? databaseManager.GetInfo<ClothesInfo>(worn.GetClothName()) : null);
        if ((clothes is not null ? hanger : item.ShopModel) is not { } template) return new(item.Name, null, default, default, cell, cell);
        cell.Transform.LocalRotation = clothes is null ? Maths.Euler(-tilt.X, 0, 0) : Quaternion.Identity;
        var pivot = cell.Add("Pivot");
        var model = poolManager.GetFromPool(template);
        var (layer, scale) = (model.Layer, model.Transform.LocalScale);
        model.SetParent(pivot);
        if (clothes is not null) Hang(model, clothes);
        else Fit(model);
        if (info is VehicleInfo vehicle) Paint(model, vehicle);
        model.SetLayerOfAll(previewLayer);
        return new(item.Name, model, layer, scale, cell, pivot);
    }

    private void Fit(SceneObject model)
    {
        var (low, high) = model.Get<ShownSize>() is { } shown ? (shown.Low, shown.High)
            : model.Get<BoxCollider>() is { } box ? (box.Center - box.Size / 2, box.Center + box.Size / 2)
            : (new Vector3(-0.5f), new Vector3(0.5f));
        var size = high - low;
        var turn = Maths.Euler(0, (size.Z > size.X ? 90 : 0) + tilt.Y, 0);
        // The model must still fit when it turns.
        var scale = Cell * Filling / MathF.Max(size.Y + 0.2f * MathF.Max(size.X, size.Z), MathF.Max(size.X, size.Z));
        model.Transform.LocalScale = new(scale);
        model.Transform.LocalRotation = turn;
        model.Transform.LocalPosition = -Vector3.Transform((low + high) / 2 * scale, turn);
    }

    private void Hang(SceneObject model, ClothesInfo clothes)
    {
        var body = model.Need<PlayerModelHelper>();
        body.UndressRenderers();
        foreach (var placeholder in body.GetAllPlaceHolders()) placeholder.DestroyChildrens();
        var slot = clothes.OccupiedSlots[0];
        var view = Array.Find(wornViews, view => view.Slot == slot);
        if (view.Height == 0) view = wornViews[0];
        foreach (var basic in databaseManager.GetAllInfoByShopCategory<ClothesInfo>(ShopCategory.DefaultCloth))
            if (view.Dressed.Contains(basic.OccupiedSlots[0])) body.PutOn(basic, PersType.None, clearPlaceholder: false);
        if (clothes.ClothesType == ClothesType.Clothes) body.PutOn(clothes, PersType.None, clearPlaceholder: false);
        else body.HangOn(clothes);
        var animator = model.Need<Animator>();
        animator.Play(view.Pose);
        // Bodies that are far from the player are posed only now and then. Until then this one would reach into the cells beside it.
        animator.Advance(0);
        var scale = Cell / view.Height;
        var turn = Maths.Euler(0, 180 + view.Turned, 0);
        model.Transform.LocalScale = new(scale);
        model.Transform.LocalRotation = turn;
        model.Transform.LocalPosition = -Vector3.Transform(view.Middle * scale, turn);
    }
}

/*
 * Renders posed models into cells and joins the cells into numbered JPEG pages. Save builds one
 * instance, whose constructor puts a camera and a floor into the active scene, and then runs the
 * wanted kinds one after another. Each kind hands SaveSheets a sequence of titles and functions; a
 * function fills the scene with objects named "Shown" and ends in Take, which draws them and
 * clears them away. The cells share the one scene and camera, so they must run one at a time, and
 * whatever a cell adds must be removed before the next.
 */
using System.Reflection;
using SkiaSharp;
using VehicleModelHelper = Ostrel.Zelkor.Mission.VehicleModelHelper;

namespace Ostrel.Zelkor.Desktop;

/// <summary>
/// Draws overviews, on which the look of things can be compared: every model from two sides, a crowd of passers-by,
/// every garment of the shop, every weapon in the hand, and every clip as a strip of moments.
/// </summary>
internal sealed class Sheets
{
    /// <summary>
    /// Strips are centred by subtracting (Moments - 1) / 2 from the index, so 8 poses stand at -3.5
    /// to 3.5 steps from the middle.
    /// </summary>
    private const int Moments = 8;

    /// <summary>The garments that the hero takes off so that the shown one can be seen.</summary>
    private static readonly (string Covered, Slot[] Slots)[] covers =
        [("Body ", [Slot.Body, Slot.Arms, Slot.Legs]), ("Cloak", [Slot.Cloak]), ("BackPack", [Slot.Cloak]), ("Hat", [Slot.Hair])];

    private readonly Scene scene;
    private readonly World world;
    private readonly CameraView camera;
    private readonly Renderer renderer;
    private readonly string folder;

    /// <summary>
    /// The drawing part must already have its renderer, since every picture is taken through it.
    /// The camera and the floor are not named "Shown", so they outlast the clearing in Take.
    /// </summary>
    private Sheets(World world, string folder)
    {
        (this.world, this.folder, renderer) = (world, folder, world.Part<DrawingPart>().Renderer!);
        scene = world.Scenes.Active;
        camera = scene.Add("Camera").Add(new CameraView { Light = Daylight.Studio, Background = new(0.62f, 0.68f, 0.72f, 1), FieldOfView = 22 });
        var floor = new Mesh();
        // The top of the floor lies at height 0, on which the models are placed.
        floor.Box(new(-60, -0.1f, -60), new(60, 0, 60), Mesh.Rgb(0xB9BEC0, 255));
        scene.Add("Floor").Add(new MeshView { Shape = new Shape(floor, Material.Plain), ThrowsShadow = false });
    }

    public static void Save(World world, string folder, string[] names)
    {
        var sheets = new Sheets(world, folder);
        Directory.CreateDirectory(folder);
        (string Name, Action Save)[] kinds =
        [
            ("things", sheets.SaveThings), ("vehicles", sheets.SaveVehicles), ("people", sheets.SavePeople),
            ("crowd", sheets.SaveCrowd), ("clothes", sheets.SaveClothes),
            ("grips", sheets.SaveGrips), ("clips", sheets.SaveClips), ("bosses", sheets.SaveBosses), ("robots", sheets.SaveRobots),
        ];
        // The kinds run in the order of the table, whatever the order of the names. A name that is
        // not in the table does nothing.
        foreach (var (name, save) in kinds)
            if (names.Contains("all") || names.Contains(name)) save();
    }

    private void SaveThings()
    {
        var models = Bikes.All.Append(Lorry.Sculpture).Concat(War.All).Concat(Aircraft.All).Concat(Boats.All)
            .Concat(Weapons.All).Concat(Gear.All).Concat(Props.All);
        SaveSheets("things", 4, 460, 230, models.Select<Model, (string, Func<SKBitmap>)>(model => (model.Name, () =>
        {
            // Small things are enlarged, because things very close to the camera become transparent.
            var enlarged = MathF.Max(1, 1 / (model.High - model.Low).Length());
            // A model with a diagonal of 0.25 is enlarged 4 times, to a diagonal of 1; one with a
            // diagonal of 1 or more keeps its size.
            var size = (model.High - model.Low) * enlarged;
            // The two copies stand 1.44 * wide + 0.04 apart. The diagonal of the footprint is at
            // most 1.414 * wide, so models centred on their origin do not touch, however they are
            // turned.
            float wide = MathF.Max(size.X, size.Z), apart = wide * 0.72f + 0.02f;
            // Raises or lowers the model so that its lowest point rests on the floor; the
            // enlargement has to be counted in.
            var lift = new Vector3(0, -model.Low.Y * enlarged, 0);
            // The turns of 145 and -35 degrees are half a turn apart, so the copies show opposite
            // sides.
            Add(o => o.Scaled(enlarged).Draw(model), new Vector3(-apart, 0, 0) + lift, 145);
            Add(o => o.Scaled(enlarged).Draw(model), new Vector3(apart, 0, 0) + lift, -35);
            // The picture is twice as wide as high, so a height of wide * 1.55 gives a width of
            // 3.1 * wide, enough for both copies. Tall models are governed by the first term
            // instead.
            return Take(new(0, size.Y * 0.45f, 0), MathF.Max(size.Y * 1.25f, wide * 1.55f), 460, 230, 12);
        })));
    }

    /// <summary>Shows each vehicle parked, open with a driver inside, damaged, and as a wreck; then again at night with its lamps on.</summary>
    private void SaveVehicles()
    {
        foreach (var isNight in (bool[])[false, true])
        {
            // SaveSheets runs its cells before it returns, so the light set here holds for the
            // whole round. The night light ignores the time it is given and stays at 22.
            camera.Light = isNight ? static (float _, out Vector3 toSun) => Daylight.At(22, out toSun) : Daylight.Studio;
            SaveSheets(isNight ? "vehicles-night" : "vehicles", 2, 960, 230, Design.All.Select<Design, (string, Func<SKBitmap>)>(design => (design.Id, () =>
            {
                var size = design.Look.High - design.Look.Low;
                var wide = MathF.Max(size.X, size.Z) * 0.98f;
                for (var i = 0; i < 4; i++)
                {
                    var shown = (i == 3 ? design.Wreck : design.Live).Create(new((i - 1.56f) * wide, 0, 0), Maths.Euler(0, i % 2 == 0 ? 145 : -35, 0));
                    // These vehicles are not made through Add, so they need the name by which Take
                    // finds what to remove. Without it they would stand in the pictures that
                    // follow.
                    shown.Name = "Shown";
                    var helper = shown.Need<VehicleModelHelper>();
                    // The wreck, at index 3, gets no lamps. The open vehicle also shows its brake
                    // lamps.
                    if (isNight && i < 3) helper.ColorizedParts![0].Light(Lamps.Head | Lamps.Beacon | (i == 1 ? Lamps.Brake : Lamps.None));
                    if (i == 1)
                    {
                        foreach (var seat in helper.Seats) seat.Open(false);
                        foreach (var seat in helper.Seats) seat.AnimationProcess(0.02f);
                        // The driver hangs below the vehicle and is therefore removed together
                        // with it.
                        foreach (var place in design.Look.Marked("seat 0")) Seats.Sit(Casting.Hero(), shown.Add("Driver"), place);
                    }
                    if (i != 2) continue;
                    helper.SetWear(0.9f);
                    // Burn runs the whole world, so the vehicles already placed in this cell live
                    // through those frames too. The wreck is added afterwards.
                    Burn(helper.DamageParticlePoint);
                }
                // The row needs a width of about 4.3 * wide, which 230 / 960 turns into a height.
                // With wide = 4 that is 17.2 across and about 4.1 high.
                return Take(new(0, size.Y * 0.45f, 0), MathF.Max(size.Y * 1.25f, wide * 4.3f * 230 / 960f), 960, 230, 12);
            })));
        }
        // The later kinds rely on the studio light, so it is put back after the night round.
        camera.Light = Daylight.Studio;
    }

    /// <summary>Makes something smoke and burn.</summary>
    private void Burn(Transform at)
    {
        var fire = Effects.All().First(static effect => effect.Type == Mission.VisualEffectType.VehicleFireAndSmoke).rendererControllerPrefab.Create(
            at.Position, at.Rotation, at.Object);
        fire.Need<Mission.BaseVFXRendererController>().Play(new Mission.ParentedVFXParameters());
        // Lets 60 * 0.03 = 1.8 seconds pass so that the smoke can build up. Take runs frames of 0
        // seconds and would not give it that time.
        for (var i = 0; i < 60; i++) world.Frame(0.03f);
    }

    /// <summary>Shows robot cars while they change, and the movements of the robots.</summary>
    private void SaveRobots()
    {
        AnimationClip[] acts = [Clips.Idle, Clips.Walk, Clips.Run, FootClips.FightGuard, GunHold.Of(Weapons.Rotary.Name).Overrides["WeaponAim"]!];
        // Each model gives two cells: the change from car to robot, and below it the movements,
        // with an empty title because they belong to the same model.
        SaveSheets("robots", 1, 1600, 330, new[] { RobotCar.Model, RobotCar.Police }.SelectMany<Model, (string, Func<SKBitmap>)>(model =>
        [
            (model.Name, () =>
            {
                for (var i = 0; i < Moments; i++)
                    Add(o =>
                    {
                        o.Draw(model);
                        // Dividing by Moments - 1 makes the share run from exactly 0 for the first
                        // copy to exactly 1 for the last.
                        RobotCar.Change(o.Need<MeshView>(), i / (Moments - 1f));
                    }, new((i - (Moments - 1) / 2f) * 3.9f, 0, 0), 145);
                return Take(new(0, 2.2f, 0), 6.4f, 1600, 330);
            }),
            ("", () =>
            {
                // Each act appears twice in a row: i / 2 picks the clip and the parity of i picks
                // the side. Five acts give ten robots, from -13.95 to 13.95 across.
                for (var i = 0; i < acts.Length * 2; i++)
                {
                    var clip = acts[i / 2];
                    var body = NpcLooks.Of(model == RobotCar.Police ? "robot police" : "robot car");
                    var robot = scene.Add("Shown").At((i - acts.Length + 0.5f) * 3.1f, 0, 0).Turned(0, i % 2 == 0 ? 145 : -35, 0);
                    var animator = robot.Add(new Animator { Skeleton = body.Bones,
                        Controller = new($"Only {clip}", c => c.Layer("Base Layer").State("Only", clip, speed: 0)) });
                    animator.Figure = body.Standing.Create(robot.Transform.Position, robot.Transform.Rotation, robot);
                    animator.Play("Only", at: 0.2f);
                    // The only state has speed 0, so the clip stays at the share given to Play.
                    // Advancing by 0 puts that pose on the figure without moving time.
                    animator.Advance(0);
                }
                return Take(new(0, 1.8f, 0), 6.4f, 1600, 330);
            }),
        ]));
    }

    private void SavePeople()
    {
        // The people are kept as functions, so that each is made when its cell is drawn, not all
        // at once beforehand.
        var people = new List<(string, Func<Person>)>
        {
            ("hero", () => Casting.Hero()), ("heroine", () => Casting.Hero(woman: true)),
            ("police", () => Casting.Police()), ("police", () => Casting.Police(woman: true)),
            ("soldier", () => Casting.Soldier()), ("doctor", () => Casting.Doctor()),
            ("gang", () => Casting.Gangster()), ("gang", () => Casting.Gangster(woman: true)),
        };
        SaveSheets("people", 12, 150, 300, people.Select<(string, Func<Person>), (string, Func<SKBitmap>)>(one => (one.Item1, () =>
        {
            Stand(one.Item2(), Clips.Idle, 0.3f, default, 158);
            return Take(new(0, 0.95f, 0), 2.1f, 150, 300);
        })));
    }

    /// <summary>Shows the people in the streets: the first ones of every look, and how they walk.</summary>
    private void SaveCrowd()
    {
        const int InARow = 10;
        SaveSheets("crowd", 2, 800, 260, NpcLooks.All.Where(static look => look.IsHuman)
            .Select<NpcModels, (string, Func<SKBitmap>)>(look => (look.Standing.Name, () =>
        {
            // The fifth and tenth person are turned to show the other side.
            for (var i = 0; i < InARow; i++) Stroll(look, Clips.Idle, 0.1f, (i - (InARow - 1) / 2f) * 0.69f, i % 5 == 4 ? -20 : 155);
            return Take(new(0, 0.95f, 0), 2.3f, 800, 260);
        })));
        var looks = NpcLooks.All.Take(5).ToArray();
        // Each way of walking gets a look by its number, starting again after the fifth, so that
        // neighbouring rows differ.
        SaveSheets("strolls", 2, 800, 260,
            Passersby.Sets.GetEntities().Select<Mission.PedestrianAnimationSetInfo, (string, Func<SKBitmap>)>((way, number) => (way.GetName(), () =>
        {
            for (var i = 0; i < 5; i++)
            {
                // The first person idles; the other four walk, at shares 0.22, 0.44, 0.66 and 0.88
                // of the clip.
                var animator = Stroll(looks[number % looks.Length], i == 0 ? way.IdleClip : way.WalkClip, i * 0.22f, (i - 2) * 1.35f, i == 4 ? -30 : 125);
                // A carried thing is hung on the bone named by the placeholder, so it follows the
                // pose and is removed with the person. If there is no thing or no such bone,
                // nothing is added.
                if (way.StuffModel is { } thing && animator.Figure!.Find(way.PlaceHolder.ToString()) is { } bone)
                    thing.Create(bone.Transform.Position, bone.Transform.Rotation, bone);
            }
            return Take(new(0, 0.95f, 0), 2.3f, 800, 260);
        })));
    }

    /// <summary>
    /// Sets up one passer-by frozen at a share of a clip. The figure must be assigned and its parts
    /// initialised before the pose is applied. The animator is returned so that the caller can
    /// reach the bones.
    /// </summary>
    private Animator Stroll(NpcModels look, AnimationClip clip, float at, float x, float turned)
    {
        var one = scene.Add("Shown").At(x, 0, 0).Turned(0, turned, 0);
        var animator =
            one.Add(new Animator { Skeleton = look.Bones, Controller = new($"Only {clip}", c => c.Layer("Base Layer").State("Only", clip, speed: 0)) });
        animator.Figure = look.Standing.Create(one.Transform.Position, one.Transform.Rotation, one);
        foreach (var part in animator.Figure.FindAll<Common.IInitable>()) part.Init();
        animator.Play("Only", at: at);
        animator.Advance(0);
        return animator;
    }

    private void SaveClothes()
    {
        var worn = Sheet.Read("Clothes").Where(row => row["wears"].Length > 1);
        // The title is the id without its first 8 characters, so every id in these rows must be at
        // least as long as "Clothes/".
        SaveSheets("clothes", 9, 200, 300, worn.Select<SheetRow, (string, Func<SKBitmap>)>(row => (row["id"]["Clothes/".Length..], () =>
        {
            foreach (var (x, turned, clip, at) in ((float, float, AnimationClip, float)[])[(-0.42f, 160, Clips.Idle, 0.15f), (0.42f, -30, Clips.Run, 0.55f)])
            {
                // Each figure gets a hero of its own, as pieces are taken from its view below.
                var person = Casting.Hero();
                var view = Stand(person, clip, at, new(x, 0, 0), turned);
                // Several entries may match one row. "Body " is searched with its space, so a text
                // that merely ends in "Body" does not match.
                foreach (var (covered, slots) in covers)
                    if (row["covers"].Contains(covered))
                        foreach (var slot in slots)
                            if (person.PieceIn(slot) is { } piece) view.Pieces.Remove(piece);
                // The garment is cut for this person, and comes after the removal so that no slot
                // rule can take it away again.
                view.Pieces.Add(Outfits.Cut(person, row["wears"]));
            }
            return Take(new(0, 0.95f, 0), 2.1f, 200, 300);
        })));
    }

    /// <summary>
    /// Each weapon is shown by three heroes, at -1.35, -0.15 and 1.05 across: ready, aiming and
    /// reloading. The clips are looked up under the common names in the overrides for that weapon,
    /// which must contain all three.
    /// </summary>
    private void SaveGrips() => SaveSheets("grips", 4, 460, 300, Weapons.All.Select<Model, (string, Func<SKBitmap>)>(model => (model.Name, () =>
    {
        var at = -1.35f;
        foreach (var clip in (string[])["WeaponReady", "WeaponAim", "WeaponReload"])
        {
            var view = Stand(Casting.Hero(), GunHold.Of(model.Name).Overrides[clip]!, clip == "WeaponReload" ? 0.35f : 0.1f, new(at, 0, 0), 125);
            // Stand has already applied the pose, so the hand is where the clip puts it. The
            // weapon is created at that place and hung below the bone.
            var hand = view.Need<Animator>().Bone(HumanBone.RightHand).Add("Weapon").At(-0.03f, -0.085f, 0).Turned(90, 0, 0);
            HeldWeapon.Of(model.Name).Create(hand.Transform.Position, hand.Transform.Rotation, hand);
            at += 1.2f;
        }
        return Take(new(0, 0.95f, 0), 2.2f, 460, 300);
    })));

    /// <summary>
    /// Finds the clips by reflection over the static fields of the assembly, directly or through
    /// the repertoire of a controller, so a new clip appears here without being listed. Clips for
    /// other skeletons are left out, because the hero has to play them, and of clips with the same
    /// name the first is kept.
    /// </summary>
    private void SaveClips()
    {
        // Static fields of open generic types have no value that could be read, so GetValue would
        // throw on them.
        var fields = typeof(Clips).Assembly.GetTypes().Where(type => !type.ContainsGenericParameters)
            .SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly));
        // A controller may play a clip under the name of a part, such as "WeaponAim". That clip is already in the list, under its own name.
        var clips = fields.SelectMany(field => field.FieldType == typeof(AnimationClip) ? [(AnimationClip)field.GetValue(null)!]
            : field.FieldType == typeof(AnimatorController)
            ? ((AnimatorController)field.GetValue(null)!).Repertoire.Where(clip => char.IsLower(clip.Name[0])) : [])
            .Where(clip => clip.Skeleton == Human.Skeleton).DistinctBy(clip => clip.Name);
        SaveSheets("clips", 2, 900, 190, clips.Select<AnimationClip, (string, Func<SKBitmap>)>(clip => ($"{clip.Name}  {clip.Seconds:0.0} s", () =>
        {
            // The last pose of a loop is the first one, so it is left out.
            var parts = clip.Loops ? Moments : Moments - 0.99f;
            // A loop is divided by 8, giving shares 0 to 0.875. Any other clip is divided by 7.01,
            // so its last pose is at about 0.999, just before the end.
            for (var i = 0; i < Moments; i++) Stand(Casting.Hero(), clip, i / parts, new((i - (Moments - 1) / 2f) * 1.22f, 0, 0), 120);
            return Take(new(0, 0.95f, 0), 2.12f, 900, 190, isFlat: true);
        })));
    }

    /// <summary>Shows every movement of the bosses.</summary>
    private void SaveBosses()
    {
        // The bow is added by hand, and DistinctBy drops it if the repertoire already holds a clip
        // of that name.
        var clips = Assessing.Controller.Repertoire.Concat([Assessing.Bow]).DistinctBy(clip => clip.Name);
        SaveSheets("bosses", 1, 1800, 300, clips.Select<AnimationClip, (string, Func<SKBitmap>)>(clip => ($"{clip.Name}  {clip.Seconds:0.0} s", () =>
        {
            var parts = clip.Loops ? Moments : Moments - 0.99f;
            for (var i = 0; i < Moments; i++)
            {
                // Bosses have their own body and bones and are no Person, so Stand cannot be used;
                // the steps here do the same work.
                var o = scene.Add("Shown").At((i - (Moments - 1) / 2f) * 4.3f, 0, 0).Turned(0, 125, 0);
                var model = Assessor.Body.Create(o.Transform.Position, o.Transform.Rotation, o);
                var animator = o.Add(new Animator { Skeleton = Assessor.Bones,
                    Controller = new AnimatorController($"Only {clip}", c => c.Layer("Base Layer").State("Only", clip, speed: 0)) });
                animator.Figure = model;
                animator.Play("Only", at: i / parts);
                animator.Advance(0);
            }
            return Take(new(0, 2.4f, 0), 5.9f, 1800, 300, isFlat: true);
        })));
    }

    /// <summary>
    /// Places a person frozen at a share of a clip, from 0 for its start towards 1 for its end. The
    /// picture is taken later, in Take, so callers may still change the pieces of the returned view
    /// or hang things on its bones.
    /// </summary>
    private SkinView Stand(Person person, AnimationClip clip, float at, Vector3 place, float turned)
    {
        var o = scene.Add("Shown").At(place.X, place.Y, place.Z).Turned(0, turned, 0);
        var animator = person.Add(o, new AnimatorController($"Only {clip}", c => c.Layer("Base Layer").State("Only", clip, speed: 0)));
        animator.Play("Only", at: at);
        animator.Advance(0);
        var view = o.Need<SkinView>();
        view.FullReach = 99;
        return view;
    }

    /// <summary>
    /// The object is placed and turned before the look is applied, and has the name that Take
    /// clears.
    /// </summary>
    private void Add(Action<SceneObject> look, Vector3 place, float turned) => look(scene.Add("Shown").At(place.X, place.Y, place.Z).Turned(0, turned, 0));

    /// <summary>Takes a picture of the things at a place, and removes them. The picture is this many metres high.</summary>
    private SKBitmap Take(Vector3 middle, float tall, int width, int height, float down = 6, bool isFlat = false)
    {
        // The picture is taken at twice the size of its cell, and SaveSheets shrinks it, which
        // smooths the edges. The flat size is half the height, or 0 for a picture in perspective.
        var target = new PictureTarget(width * 2, height * 2);
        (camera.Target, camera.FlatSize) = (target, isFlat ? tall / 2 : 0);
        // The camera must be turned first, since its position is found by going back along its
        // forward direction.
        camera.Transform.Rotation = Maths.Euler(new(down, 0, 0));
        // The distance at which the height just fills the field of view: for 2.1 and 22 degrees,
        // 1.05 / tan 11° is about 5.4.
        var away = tall / 2 / MathF.Tan(camera.FieldOfView / 2 * Maths.ToRadians);
        (camera.Transform.Position, camera.Near) = (middle - camera.Transform.Forward * away, away * 0.1f);
        world.Frame(0);
        var picture = renderer.TakePicture(target);
        // Walks over a copy, because destroying an object changes the roots. What hangs below a
        // removed root goes with it.
        foreach (var shown in scene.Roots.ToArray())
            if (shown.Name == "Shown") shown.Destroy();
        world.Frame(0);
        return picture;
    }

    /// <summary>
    /// Lays the cells out row by row, with 4 pixels between them, and writes a file for each full
    /// page and for the rest. Each cell is drawn when its turn comes, which the shared scene
    /// requires. Without cells no file is written.
    /// </summary>
    private void SaveSheets(string name, int columns, int width, int height, IEnumerable<(string Title, Func<SKBitmap> Take)> cells)
    {
        // A height of 230 gives 1500 / 234 = 6 rows, and cells higher than the page still get one.
        var rows = Math.Max(1, 1500 / (height + 4));
        using var font = new SKFont(SKTypeface.Default, 13);
        using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        var number = 1;
        foreach (var page in cells.Chunk(columns * rows))
        {
            // The number of rows is rounded up, so the last page is just as high as needed: 5
            // cells in 4 columns give (5 + 3) / 4 = 2 rows.
            using var sheet = new SKBitmap(columns * (width + 4), (page.Length + columns - 1) / columns * (height + 4));
            using (var canvas = new SKCanvas(sheet))
            {
                for (var i = 0; i < page.Length; i++)
                {
                    float x = i % columns * (width + 4), y = i / columns * (height + 4);
                    // The picture returned by the cell belongs to this loop, which disposes of it
                    // once it is on the sheet.
                    using var picture = page[i].Take();
                    using var image = SKImage.FromBitmap(picture);
                    canvas.DrawImage(image, new SKRect(x, y, x + width, y + height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
                    canvas.DrawText(page[i].Title, x + 5, y + 15, SKTextAlign.Left, font, ink);
                }
            }
            // The number goes on across pages, as in things-1.jpg and things-2.jpg. A file of the
            // same name is overwritten.
            using var file = File.Create(Path.Combine(folder, $"{name}-{number++}.jpg"));
            sheet.Encode(file, SKEncodedImageFormat.Jpeg, 88);
        }
    }
}

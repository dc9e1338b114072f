/*
 * Sets up the casino as a single tree of objects: shapes from CasinoFurniture, invisible walls,
 * lights, people, games and the way out. Local functions in AddTo do the repeated work, and Game
 * gives each game a ring with a trigger and a GamePlace. When the player enters that trigger,
 * GamePlace puts an offer on the panel, and it takes the offer back when he leaves. If he accepts
 * it, the gambling screen of that game opens. The way out is a CasinoDoor, which changes the mode
 * of the game.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>
/// The hall of Casino Tramonto. It is a scene of its own, at the place where the casino stands on the map. A player who steps up to a game can begin it,
/// and the curtain leads back to the street.
/// </summary>
[Share(SceneNames.CasinoHall)]
file sealed class CasinoHall : IShare
{
    private const float HalfWidth = CasinoFurniture.HalfWidth, HalfDepth = CasinoFurniture.HalfDepth, Height = CasinoFurniture.Height;

    public void AddTo(Scene scene)
    {
        // The town must have a place of the kind "casino", as the hall takes its position from the
        // lot. It does not take the lot's turn, so the hall lies along the axes of the world.
        var place = TownGrowth.Town.Places.Find(static place => place.Kind == "casino")!;
        scene.Add("Casino hall", o =>
        {
            o.Layer = GameLayers.City;
            o.At(place.Lot.Centre.X, 0, place.Lot.Centre.Y).Add(new MeshView { Shape = CasinoFurniture.Room, ThrowsShadow = false });
            o.Add("Lamps").Add(new MeshView { Shape = CasinoFurniture.Lamps, ThrowsShadow = false });
            foreach (var x in (float[])[-5.5f, 5.5f])
                o.Add("Light").At(x, Height - 1.3f, 0).Add(new LightView { Colour = new(1, 0.72f, 0.42f), Range = 13, Brightness = 1.5f });
            // Golden light below the chandeliers, and red light before the machines.
            foreach (var x in (float[])[-5.5f, 5.5f]) Pool(new(x, 0.02f, 0), 9, 9, 0xC98A30);
            // The machines stand at x = -9.3 and look along X after their turn, so this light lies
            // before them.
            Pool(new(-HalfWidth + 2, 0.02f, 0), 3.4f, 9, 0xB8502E);
            o.Add("Light").At(-HalfWidth + 1.6f, 1.7f, 0).Add(new LightView { Colour = new(1, 0.45f, 0.26f), Range = 6, Brightness = 1.1f });
            // The boxes are 1 thick and lie outside the room, so their inner sides match the
            // visible floor, ceiling and walls. The floor's middle at -0.5 puts its top at 0. The
            // wall behind the curtain is closed too, since the way out is a trigger in front of
            // it.
            Wall(new(0, -0.5f, 0), new(HalfWidth * 2, 1, HalfDepth * 2));
            Wall(new(0, Height + 0.5f, 0), new(HalfWidth * 2, 1, HalfDepth * 2));
            foreach (var side in (int[])[-1, 1])
            {
                Wall(new(side * (HalfWidth + 0.5f), Height / 2, 0), new(1, Height, HalfDepth * 2));
                Wall(new(0, Height / 2, side * (HalfDepth + 0.5f)), new(HalfWidth * 2, Height, 1));
            }

            // Size and ring are given before the turn. Turned by 90, the 7.4 runs along the wall,
            // and the ring comes to x = -9.3 + 1.5 = -7.8. The reels are added to the returned
            // object and so turn with it.
            Game("Slot machine", CasinoFurniture.Slots, new(-HalfWidth + 0.7f, 0, 0), 90, new(7.4f, 2.1f, 1.2f), GambleType.SlotMachine, new(0, 0, 1.5f))
                .Add("Reels").Add(new MeshView { Shape = CasinoFurniture.Reels });
            Game("Black jack", CasinoFurniture.LongTable, new(4.6f, 0, -3.9f), 0, new(4, 1, 2.2f), GambleType.BlackJack, new(0, 0, 2.1f));
            Game("Video poker", CasinoFurniture.RoundTable, new(6.6f, 0, 2), -90, new(2.7f, 1, 2.7f), GambleType.Poker, new(0, 0, 2.3f));
            // The wheel's origin is its hub at 2.5, so the ring goes down by 2.5 to reach the
            // floor. The default size means that it gets no collider.
            Game("Wheel of fortune", CasinoFurniture.Wheel, new(-4.6f, 2.5f, -HalfDepth + 0.1f), 0, default, GambleType.WheelOfFortune, new(0, -2.5f, 1.7f));

            Somebody("Croupier", Casting.Croupier(woman: true), new(4.6f, 0, -5.6f), 0);
            Somebody("Croupier", Casting.Croupier(woman: false), new(8.5f, 0, 2), -90);
            Somebody("Guest", NpcLooks.OneOf("manager", 5), new(-HalfWidth + 2.05f, 0, 3), -90);
            Somebody("Guest", NpcLooks.OneOf("pensioner", 2), new(-HalfWidth + 2.05f, 0, -3), -90);
            Somebody("Guest", NpcLooks.OneOf("manager", 6), new(6.2f, 0, 4), 172);
            Somebody("Guest", NpcLooks.OneOf("clerk", 1), new(2, 0, -2.6f), 126);
            var number = 0;
            foreach (var (x, z, turned) in ((float, float, float)[])[(-6.4f, -5.4f, 138), (-2.9f, -5.2f, -142), (-7.95f, -1.5f, -90), (-7.95f, 1.5f, -90),
                (6.6f, -1.7f, 205), (-3.7f, 4.5f, 62), (-2.8f, 5, -118), (8.3f, 5.7f, 212), (7.7f, 4.8f, 32), (3.4f, 5.9f, 150)])
            {
                // Each number stands for one person, so these guests have other numbers than those above.
                var (look, first) = number % 3 == 0 ? ("pensioner", 3) : number % 3 == 1 ? ("clerk", 2) : ("manager", 7);
                // Look and number advance together: 0, 1 and 2 give pensioner 3, clerk 2 and
                // manager 7, and then 3 gives pensioner 4. The last guest, 9, is pensioner 6. The
                // increment has to stay here, after the look was chosen.
                Somebody("Guest", NpcLooks.OneOf(look, first + number++ / 3), new(x, 0, z), turned);
            }

            o.Add("Way out", door =>
            {
                door.Layer = GameLayers.Zones;
                // The trigger reaches from 0.8 before the wall up to the wall, so the player
                // touches it when he walks into the curtain.
                door.At(0, 0, HalfDepth - 0.4f).Add(new BoxCollider { Size = new(3, 2.4f, 0.8f), Center = new(0, 1.2f, 0), IsTrigger = true });
                // Any mode but Casino makes the door first set a spawn position before the casino,
                // so the player comes out there.
                door.Add(new CasinoDoor { Mode = GameModeType.GlobalGame });
            });
            // It has to stay clear of the trigger at the curtain, or an arriving player would
            // leave at once. That trigger begins at z = 6.7, and this place is at 2.9.
            var entrance = o.Add("Entrance").At(0, 0.05f, HalfDepth - 4.6f).Turned(0, 180, 0).Transform;
            // Every type of place leads to the same entrance, so whichever one is asked for, the
            // player begins here.
            o.Add(new MapPlacesHelper { places = [.. Enum.GetValues<PlaceType>().Select(type => new MapPlace(type, MapIconType.None, entrance))] });
            o.Add(new SkyView { Plan = Lamplight });

            void Pool(Vector3 middle, float wide, float deep, uint colour) =>
                o.Add("Light on the carpet").At(middle.X, middle.Y, middle.Z).Add(new GlowView { Width = wide, Length = deep, Colour = colour });

            void Wall(Vector3 middle, Vector3 size) => o.Add(new BoxCollider { Center = middle, Size = size });

            void Somebody(string name, Person person, Vector3 at, float turned) => o.Add(name, body =>
            {
                body.Layer = GameLayers.City;
                body.At(at.X, at.Y, at.Z).Turned(0, turned, 0).Add(new CapsuleCollider { Radius = 0.3f, Height = 1.75f, Center = new(0, 0.875f, 0) });
                person.Add(body.Add("Body"), OnFoot.Controller);
            });

            // A game with its collider, and a ring on the floor where the player begins it.
            SceneObject Game(string name, Shape shape, Vector3 at, float turned, Vector3 size, GambleType type, Vector3 ring) => o.Add(name, game =>
            {
                game.Layer = GameLayers.City;
                game.At(at.X, at.Y, at.Z).Turned(0, turned, 0).Add(new MeshView { Shape = shape, ThrowsShadow = false });
                // The origin of a game with a collider is on the floor, so the box is raised by
                // half its height.
                if (size != default) game.Add(new BoxCollider { Size = size, Center = new(0, size.Y / 2, 0) });
                // As a child of the game, the ring moves and turns with it.
                game.Add("Ring", spot =>
                {
                    spot.Layer = GameLayers.Zones;
                    spot.At(ring.X, ring.Y, ring.Z).Add(new MeshView { Shape = CasinoFurniture.Ring, ThrowsShadow = false });
                    spot.Add(new BoxCollider { Size = new(1.2f, 2, 1.2f), Center = new(0, 1, 0), IsTrigger = true });
                    // The name of the object is also the text of the offer and is localized, so a
                    // new name here needs a translation.
                    spot.Add(new GamePlace { Type = type, Offer = new(Icons.Find("casino"), name, useLocalization: true) });
                });
            });
        });
    }

    /// <summary>The light of the hall, which is the same at every hour.</summary>
    private static Light Lamplight(float hour, out Vector3 toSun)
    {
        // The hour is not read, so the direction stays the same too.
        toSun = Vector3.Normalize(new(0.25f, 1, 0.35f));
        return new()
        {
            // lamps have a halo, as at night
            Sun = new(0.55f, 0.42f, 0.28f, 0.8f), Sky = new(0.50f, 0.40f, 0.32f, 0), Ground = new(0.34f, 0.22f, 0.19f, 0), Lamps = new(0.5f, 0.3f, 0.14f, 0.3f),
        };
    }
}

/// <summary>Offers a game to a player who steps up to it.</summary>
internal sealed class GamePlace : Behaviour, ITriggerListener
{
    internal required GambleType Type;
    internal required ActivityOffer Offer;

    private IActivityOfferPanel? panel;
    /// <summary>
    /// The id of the offer that is on the panel now, or null if there is none. It is set only when
    /// a panel took the offer.
    /// </summary>
    private int? offered;

    void ITriggerListener.OnTriggerEnter(Contact contact)
    {
        // A further contact while the offer stands must not add a second one, whose id would
        // replace the first and leave that offer on the panel.
        if (offered is not null || contact.OtherRoot.Get<IPlayerPresenter>() is null) return;
        if (panel is null)
        {
            // The panel is looked up at the first visit and kept, so the listener is added just
            // once. If none is found, the next visit tries again.
            panel = World.Scenes.Find<IActivityOfferPanel>();
            panel?.AddListener<AcceptOfferEvent>(OnAccept, EventContextType.Scene);
        }
        offered = panel?.Add(Offer);
    }

    void ITriggerListener.OnTriggerExit(Contact contact)
    {
        if (contact.OtherRoot.Get<IPlayerPresenter>() is not null) TakeBack();
    }

    /// <summary>Also removes the offer if the player leaves the hall while he is beside a game.</summary>
    protected override void OnDisable() => TakeBack();

    private void TakeBack()
    {
        // This also runs from OnDisable, when nothing may be offered or the panel may be gone
        // already. The id is forgotten in either case.
        if (offered is { } id && panel.IsAlive) panel.Remove(id);
        offered = null;
    }

    private void OnAccept(AcceptOfferData data)
    {
        // Each game the player has visited listens to the same panel, so the id decides whose
        // offer was accepted. After TakeBack it is null and matches no number.
        if (data.AcceptedOfferId == offered) World.Scenes.Find<ICommonGameUIController>()?.OpenGambles(Type);
    }
}

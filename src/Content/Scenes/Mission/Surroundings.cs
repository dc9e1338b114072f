/*
 * Registers the managers of water, burning ground, ambience and town life with the mission scene,
 * then builds the tint shown under water. The tint is one element on its own canvas. It is stored
 * in a field of the UnderwaterVisualEffect, so the effect has to be created before the element.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The managers of water, burning ground and background sounds.</summary>
[Share(SceneNames.Mission)]
file sealed class Surroundings : IShare
{
    public void AddTo(Scene scene)
    {
        scene.AddBeans("Surroundings",
            new WaterManager { walkOffset = 0.5f, swimOffset = 1.2f, underwaterOffset = 1.8f, getOutOffset = 1 },
            new VoidZoneManager { overlapLayerMask = GameLayers.Player | GameLayers.People | GameLayers.Ragdolls | GameLayers.Vehicles | GameLayers.Props,
                collisionLayerMask = GameLayers.City },
            new AmbientManager(),
            new CityLife(), new Headwind(), new Tension(), new Tidings());
        scene.AddBeans("Under water", o =>
        {
            var canvas = o.Add(new Canvas { Order = -1 });
            var effect = new UnderwaterVisualEffect();
            canvas.Add(Element.New("Water").On(Paint).Out(out effect.underwaterSprite));
            o.Add(effect);
        });
    }

    /// <summary>The colour of the picture under water: darker and bluer towards the edges.</summary>
    private static void Paint(Pen pen, Area place)
    {
        pen.Plate(place, new(0x0E5A66, 0.16f), 0);
        // On a screen 1000 high the light gradient fades out over the top 300 and the dark one
        // grows over the bottom 450, so the 250 between them show the flat plate alone.
        pen.Gradient(place with { Bottom = place.Top + place.Height * 0.3f }, new(0x9ADCE0, 0.14f), new(0x0E5A66, 0));
        pen.Gradient(place with { Top = place.Bottom - place.Height * 0.45f }, new(0x06303E, 0), new(0x06303E, 0.5f));
    }
}

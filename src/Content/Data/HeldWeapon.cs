namespace Ostrel.Zelkor.Content;

/// <summary>Weapons as they lie in the hand, with the places that the game asks for.</summary>
internal static class HeldWeapon
{
    private static readonly Dictionary<string, Template> templates =
        Weapons.All.Append(Gear.SelfieStick).ToDictionary(model => model.Name, model => new Template($"Held {model.Name}", o =>
        {
            o.Add(new MeshView { Shape = model.Shape });
            var helper = o.Add(new WeaponModelHelper());
            helper.WeaponMuzzle = At("muzzle");
            helper.SleevesThrowPoint = At("shell");
            helper.IKLeftHandTarget = At("grip left");
            helper.WeaponMuzzle?.Object.Add(new WeaponMuzzlePseudoTag());

            Transform? At(string marker)
            {
                foreach (var place in model.Markers)
                    if (place.Name == marker) return o.Add(marker).At(place.At).Transform;
                return null;
            }
        }));

    public static Template Of(string model) => templates.TryGetValue(model, out var template)
        ? template : throw new AuthoringException($"There is no weapon model \"{model}\"");
}

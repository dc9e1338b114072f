namespace Ostrel.Zelkor.Mission;

/// <summary>Puts clothes on a body: the player's own, or its double in the menus.</summary>
public static class Dressing
{
    extension(PlayerModelHelper body)
    {
        /// <summary>The first slot of the clothes shows their model, and the others are hidden. If wanted, the accessory on that slot is removed.</summary>
        public void PutOn(ClothesInfo clothes, PersType variant, bool clearPlaceholder)
        {
            for (var i = 0; i < clothes.OccupiedSlots.Count; i++)
            {
                var slot = clothes.OccupiedSlots[i];
                if (body.GetRenderer(slot) is not { } renderer) continue;
                renderer.Object.IsActive = i == 0;
                if (i > 0) continue;
                if (clearPlaceholder) body.GetPlaceholder(slot)?.DestroyChildrens();
                var model = clothes is ICustomInfo custom ? custom.GetCustomRiggedModel(variant) : clothes.RiggedModelPrefab;
                renderer.Piece = model!.Sample.Need<SkinPart>().Piece;
            }
        }

        /// <summary>Hangs an accessory on its slot, in place of the clothes there.</summary>
        /// <returns>The new accessory.</returns>
        public SceneObject? HangOn(ClothesInfo accessory)
        {
            var slot = accessory.OccupiedSlots is [var first, ..] ? first : ClothesSlot.Head;
            if (body.GetPlaceholder(slot) is not { } placeholder) return null;
            if (body.GetRenderer(slot) is { } renderer) renderer.Object.IsActive = false;
            if (accessory.RiggedModelPrefab is not { } model) return null;
            var worn = model.Create(parent: placeholder.Object);
            (worn.Transform.LocalPosition, worn.Transform.LocalRotation, worn.Transform.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
            return worn;
        }
    }
}

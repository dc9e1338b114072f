namespace Ostrel.Zelkor.Content;

/// <summary>Reads and writes the saves. The keys here must not change, because existing saves use them.</summary>
[Share(SceneNames.Global)]
file sealed class Saves : IShare
{
    /// <summary>Old saves use numbers from this one on for prizes of the arena.</summary>
    private const int FirstArenaItem = 201;

    public void AddTo(Scene scene)
    {
        scene.AddBeans("Saves",
            new CryptographyManager(), new JSONSerializer(), new SerializationKeyBuilder { Prefix = "zelkor.", Postfix = "keys" }, new PreferenceManager());
        scene.AddBeans("Save versions", new PreferenceVersionManager(), new Encrypt(), new BoughtItemsFormat(), new CurrentExpFormat());
        scene.AddBeans("Oldest saves", new OldPrefsConvertManager
        {
            gemPref = "v1_3_Gems",
            itemsToUnlock = [.. SelectiveStringTagsContainer.UnlockableItems.Select((key, number) => new UnlockingPair(FirstArenaItem + number, key))],
        });
    }
}

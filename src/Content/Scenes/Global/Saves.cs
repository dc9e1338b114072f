namespace Ostrel.Zelkor.Content;

/// <summary>Reads and writes the saves. They are found by these keys, so the keys must not change.</summary>
[Share(SceneNames.Global)]
file sealed class Saves : IShare
{
    /// <summary>Old saves use the numbers from here on for the prizes of an arena.</summary>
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

namespace Ostrel.Zelkor.Content;

/// <summary>The keys address every save, so they stay as they are.</summary>
[Share(SceneNames.Global)]
file sealed class Saves : IShare
{
    public void AddTo(Scene scene)
    {
        scene.AddBeans("Saves",
            new CryptographyManager(), new JSONSerializer(), new SerializationKeyBuilder { Prefix = "zelkor.", Postfix = "keys" }, new PreferenceManager());
        scene.AddBeans("Save versions", new PreferenceVersionManager(), new Encrypt(), new BoughtItemsFormat(), new CurrentExpFormat());
    }
}

namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Global)]
file sealed class Languages : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Languages", new LocalizationManager
    {
        files = GameTexts.Find,
        standardFont = Letters.Plain.Font,
        SpecificParametrs =
        [
            .. GameTexts.Languages.Select(language => new LanguageParametrs(language,
                new(FontType.Title, Letters.Title.Font), new(FontType.Subtitle, Letters.Label.Font), new(FontType.Description, Letters.Plain.Font))),
        ],
    });
}

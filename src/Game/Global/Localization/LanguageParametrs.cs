namespace Ostrel.Zelkor.Global;

/// <summary>The fonts of a language.</summary>
public sealed record LanguageParametrs(LanguageType LanguageType, params FontAffiliation[] FontAffiliation);

public readonly record struct FontAffiliation(FontType FontType, Font LanguageFont);

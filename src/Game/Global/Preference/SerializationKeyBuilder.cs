namespace Ostrel.Zelkor.Global;

/// <summary>Both texts must stay as they are between releases: they address every save.</summary>
public sealed class SerializationKeyBuilder : Behaviour, ISerializationKeyBuilder
{
    public string Postfix = "";
    public string Prefix = "";

    public string GetSerializationPostfix() => Postfix;
    public string BuildKey(string incKey) => Prefix + incKey;
}

namespace Ostrel.Zelkor.Global;

/// <summary>Builds the names of saved values. Both texts must never change, because every save is found by them.</summary>
public sealed class SerializationKeyBuilder : Behaviour, ISerializationKeyBuilder
{
    public string Postfix = "";
    public string Prefix = "";

    public string GetSerializationPostfix() => Postfix;
    public string BuildKey(string incKey) => Prefix + incKey;
}

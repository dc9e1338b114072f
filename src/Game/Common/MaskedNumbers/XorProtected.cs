namespace Ostrel.Zelkor.Common;

/// <summary>
/// A save holds only the masked bits, not the key. So the owners of saved numbers give all of them one fixed key, and give it again with
/// <see cref="SetKey"/> after loading.
/// </summary>
public abstract class XorProtected<T> : AbstractProtectedValue<T> where T : struct
{
    private XorKey key = null!;

    protected XorProtected(T value, XorKey? key) : base(value)
    {
        if (key is null) return;
        SetKey(key);
        SetValue(value);
    }

    /// <summary>The masked bits.</summary>
    public uint data { get; set; }

    public XorKey GetKey() => key;

    /// <summary>Reads the masked bits with another key from now on; they stay as they are.</summary>
    public void SetKey(XorKey key) => this.key = key;

    public override void SetValue(T value) => data = key.Encrypt(ValueToUInt(value));
    public override T GetValue() => UIntToValue(key.Decrypt(data));

    protected override void InitKey() => key = new XorKey(GetSize());

    protected abstract uint ValueToUInt(T value);
    protected abstract T UIntToValue(uint bits);
}

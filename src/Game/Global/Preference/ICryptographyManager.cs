namespace Ostrel.Zelkor.Global;

/// <summary>Hides saved texts from curious eyes. Equal texts have equal stored forms.</summary>
public interface ICryptographyManager : IBean
{
    string Encrypt(string? data);

    /// <exception cref="FormatException">This is no stored form.</exception>
    /// <exception cref="System.Security.Cryptography.CryptographicException">It is damaged or from another key.</exception>
    string Decrypt(string? encodedData);

    void Init();
}

namespace Ostrel.Zelkor.Global;

/// <summary>Hides saved texts from curious eyes. Equal texts have equal stored forms.</summary>
public interface ICryptographyManager : IBean
{
    string Encrypt(string? data);

    /// <exception cref="FormatException">This is no stored form.</exception>
    /// <exception cref="System.Security.Cryptography.CryptographicException">The text is damaged, or was encrypted with another key.</exception>
    string Decrypt(string? encodedData);

    void Init();
}

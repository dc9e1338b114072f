/*
 * Checks that texts survive encryption and that the key is either kept in the store or given as
 * hexadecimal text. Make builds a new cipher on a given store, so a second Make on the same store
 * stands for a restart.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class CipherTests
{
    private const string Key = "00 01 02 03 04 05 06 07 08 09 0a 0b 0c 0d 0e 0f 10 11 12 13 14 15 16 17 18 19 1a 1b 1c 1d 1e 1f",
        Vector = "0f 0e 0d 0c 0b 0a 09 08 07 06 05 04 03 02 01 00";

    /// <summary>
    /// AES pads to blocks of 16 bytes and Base64 lengthens the result: 1 byte gives 16 and so 24
    /// characters. Sixteen letters need a whole extra block, 32 bytes, so 44; the last text has 25
    /// bytes in UTF-8 and also gives 44.
    /// </summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData("a", 24)]
    [InlineData("sixteen letters.", 44)]
    [InlineData("Привет, 世界 🚗", 44)]
    public void Texts_come_back_whole(string text, int length)
    {
        var cipher = Make(new());
        var hidden = cipher.Encrypt(text);
        // Encrypting the same text twice must give the same result.
        Assert.Equal((length, hidden, text), (hidden.Length, cipher.Encrypt(text), cipher.Decrypt(hidden)));
    }

    [Fact]
    public void Every_installation_has_its_own_key_unless_one_is_given()
    {
        var hidden = Make(new()).Encrypt("gems");
        Assert.NotEqual(hidden, Make(new()).Encrypt("gems"));
        Assert.Equal("gems", Make(new(), Key).Decrypt(Make(new(), Key).Encrypt("gems")));

        // The key survives when one of its places is damaged.
        var store = new KeyValueStore();
        hidden = Make(store).Encrypt("gems");
        // Overwrites one copy of the key; the next cipher has to find it elsewhere in the store.
        store.Set("cipher", "?");
        Assert.Equal("gems", Make(store).Decrypt(hidden));
    }

    private static CryptographyManager Make(KeyValueStore store, string key = "")
    {
        var world = new TestWorld();
        world.World.Add(store);
        var cipher = world.Add("Cipher").Add(new CryptographyManager { AesKeyHex = key, IVKeyHex = key == "" ? "" : Vector });
        cipher.Init();
        return cipher;
    }
}

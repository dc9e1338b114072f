/*
 * Pins down how masked integers and fractions behave: they compare and calculate like plain
 * numbers although their stored bits differ, a missing one counts as zero, and stored bits can be
 * read again once the right key is set.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class ProtectedValueTests
{
    [Fact]
    public void A_masked_number_is_the_number_but_not_its_bits()
    {
        foreach (var value in (int[])[0, 1, 123456, -1, -84567, int.MaxValue, int.MinValue])
        {
            var masked = new ProtectedInt(value);
            Assert.Equal(value, masked.GetValue());
            Assert.True(masked == value && value == masked && masked == new ProtectedInt(value) && masked.Equals(new ProtectedInt(value)));
            // Equals wants another masked number, so a plain int is refused even where == accepts
            // it.
            Assert.False(masked.Equals(value));
        }
        // One differing value in twenty is enough, so the test does not insist that each key
        // alters the bits.
        Assert.Contains(Enumerable.Range(0, 20), _ => new ProtectedInt(7).data != 7);

        var one = new ProtectedInt(1);
        Assert.True(one > 0 && one >= 1 && one < 2 && 2 > one && 1 <= one && !(one < 1) && !(1 < one));
        Assert.True(one + 1 == 2 && one - one == 0 && 5 - one == 4);
        // Overflow wraps round silently, as with an unchecked int.
        Assert.True(new ProtectedInt(int.MaxValue) + 1 == int.MinValue);
    }

    [Fact]
    public void An_absent_number_counts_as_nothing()
    {
        ProtectedInt? none = null;
        var five = new ProtectedInt(5);
        Assert.True(none == new ProtectedInt() && none == (ProtectedInt?)null && none < five && five > none && none > new ProtectedInt(-5));
        Assert.True(none + 7 == 7 && none + five == 5);
        // With one side absent, the sum takes over the key of the side that is there.
        Assert.Same(five.GetKey(), (none + five).GetKey());
    }

    [Fact]
    public void Loaded_bits_mean_something_again_with_the_key_that_masked_them()
    {
        var key = new XorKey(32, 0x5EC12E7);
        var saved = new ProtectedInt(1500, key).data;
        // Only the bits are carried over, as after loading; the number is right once SetKey has
        // put the matching key beside them.
        var loaded = new ProtectedInt { data = saved };
        loaded.SetKey(key);
        Assert.True(loaded == 1500);
        Assert.Same(key, (loaded + new ProtectedInt(1)).GetKey());
    }

    [Fact]
    public void Fractions_keep_every_bit()
    {
        // Compared as bits, because ordinary comparison cannot tell -0 from 0.
        foreach (var value in (float[])[-0f, float.NaN, float.NegativeInfinity, 0.1f])
            Assert.Equal(BitConverter.SingleToInt32Bits(value), BitConverter.SingleToInt32Bits(new ProtectedFloat(value).GetValue()));
        // The two zeros have different bits but are equal, so their hash codes must agree as well.
        Assert.True(new ProtectedFloat(-0f) == new ProtectedFloat(0) && new ProtectedFloat(-0f).GetHashCode() == new ProtectedFloat(0).GetHashCode());
        Assert.True(new ProtectedFloat(float.NaN) == 3f);
    }
}

/*
 * Pins down the text that JSONSerializer writes and what it makes of text from elsewhere. A value
 * is written with its type under "$type", so that it can be read back without naming the type.
 * Further tests cover shared objects, plain JSON without types, broken text, which throws, and
 * types that may not be created, which give null.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class JsonTests
{
    private readonly JSONSerializer json = new();

    /// <summary>
    /// Plain values and lists go under "$content", while objects and dictionaries with text keys
    /// keep their members beside "$type". Other keys become a list of Key and Value pairs. An
    /// element gets its own type only where the declared type does not tell it: the 1 in a list of
    /// int[] stands bare, but the 5 in a list of objects is wrapped.
    /// </summary>
    public static TheoryData<object?, string> Forms => new()
    {
        { null, "null" },
        { 10, """{"$content":10,"$type":"System.Int32"}""" },
        { 10f, """{"$content":10.0,"$type":"System.Single"}""" },
        { 256.512f, """{"$content":256.512,"$type":"System.Single"}""" },
        { 16777217.25, """{"$content":16777217.25,"$type":"System.Double"}""" },
        { float.NaN, """{"$content":NaN,"$type":"System.Single"}""" },
        { float.NegativeInfinity, """{"$content":-Infinity,"$type":"System.Single"}""" },
        { true, """{"$content":true,"$type":"System.Boolean"}""" },
        { "Zoé \"\\\a\0\n", """{"$content":"Zo\u00e9 \"\\\a\0\n","$type":"System.String"}""" },
        { new DateTime(2026, 12, 24, 18, 0, 0, DateTimeKind.Utc), """{"$content":"2026-12-24T18:00:00.0000000Z","$type":"System.DateTime"}""" },
        { LanguageType.Pt, """{"$content":"Pt","$type":"Ostrel.Zelkor.Global.LanguageType"}""" },
        { new[] { 1, 2 }, """{"$content":[1,2],"$type":"System.Int32[]"}""" },
        { new HashSet<string> { "a" }, """{"$content":["a"],"$type":"System.Collections.Generic.HashSet`1[System.String]"}""" },
        { new Dictionary<string, List<int[]>> { ["a"] = [[1]] }, """{"a":[[1]],"$type":"System.Collections.Generic.Dictionary`2[System.String,System.Collections.Generic.List`1[System.Int32[]]]"}""" },
        { new Dictionary<int, bool> { [7] = true }, """{"$content":[{"Key":7,"Value":true}],"$type":"System.Collections.Generic.Dictionary`2[System.Int32,System.Boolean]"}""" },
        { new Hero { Name = "Pepper", Index = 10, Friends = [null, 5] }, """{"Index":10,"Friends":[null,{"$content":5,"$type":"System.Int32"}],"Name":"Pepper","$type":"Ostrel.Zelkor.Tests.JsonTests+Hero"}""" },
    };

    [Theory, MemberData(nameof(Forms))]
    public void Values_have_a_fixed_form_and_come_back(object? value, string text)
    {
        Assert.Equal(text, json.Serialize(value));
        Assert.Equivalent(value, json.Deserialize(text), strict: true);
        // Checks the runtime type on its own, so that a list that returns as an array with the
        // same elements does not pass.
        Assert.Equal(value?.GetType(), json.Deserialize(text)?.GetType());
    }

    [Fact]
    public void Masked_numbers_are_saved_without_their_key()
    {
        var count = new ProtectedInt(5000, SavedNumbers.Key);
        var text = json.Serialize(count);
        // Only the masked number is written. The key is missing from the text, so a reader must
        // call SetKey before GetValue, as below.
        Assert.Equal($$"""{"data":{{count.data}},"$type":"Ostrel.Zelkor.Common.ProtectedValue.ProtectedInt"}""", text);
        var back = json.Deserialize<ProtectedInt>(text)!;
        back.SetKey(SavedNumbers.Key);
        Assert.Equal(5000, back.GetValue());
    }

    [Fact]
    public void One_object_in_two_places_stays_one()
    {
        var hero = new Hero();
        // The first and third entry are the same object and must be so again, while the second has
        // equal contents but stays separate.
        var back = (List<Hero>)json.Deserialize(json.Serialize(new List<Hero> { hero, new(), hero }))!;
        Assert.Same(back[0], back[2]);
        Assert.NotSame(back[0], back[1]);
    }

    /// <summary>
    /// Text and booleans are converted where possible: "12" gives 12 and true gives 1. What does
    /// not fit gives 0 without an exception, such as 99999999999, which is above the largest int,
    /// 2147483647.
    /// </summary>
    [Theory]
    [InlineData(""" "12" """, 12)]
    [InlineData("12", 12)]
    [InlineData("true", 1)]
    [InlineData(""" "twelve" """, 0)]
    [InlineData("null", 0)]
    [InlineData("[1]", 0)]
    [InlineData("99999999999", 0)]
    [InlineData("""{"$content":"3","$type":"System.String"}""", 3)]
    [InlineData("""{"a":1}""", 0)]
    public void Plain_json_is_read_as_the_wanted_type_if_it_can_be(string text, int number) => Assert.Equal(number, json.Deserialize<int>(text));

    [Theory]
    [InlineData("")]
    [InlineData("{")]
    [InlineData("[1,2")]
    [InlineData("[1 2]")]
    [InlineData("""{"a" 1}""")]
    [InlineData("12 13")]
    [InlineData("nothing")]
    [InlineData("""  "no end""")]
    [InlineData("""  "\u12" """)]
    public void What_is_no_json_is_refused(string text)
    {
        Assert.Throws<FormatException>(() => json.Deserialize(text));
        // Nesting this deep has to be refused by an exception; a stack overflow could not be
        // caught and would end the whole test run.
        Assert.Throws<FormatException>(() => json.Deserialize(new string('[', 100_000)));
    }

    /// <summary>
    /// A forbidden type gives null instead of an exception. Belonging to the game is not enough, as
    /// PreferenceManager shows, and a permitted list does not let a forbidden element type in. The
    /// last two are malformed names.
    /// </summary>
    [Theory]
    [InlineData("System.Diagnostics.Process")]
    [InlineData("Ostrel.Zelkor.Global.PreferenceManager")]
    [InlineData("System.Collections.Generic.List`1[System.Diagnostics.Process]")]
    [InlineData("System.Collections.Generic.List`1[]")]
    [InlineData("[][][]")]
    public void A_save_cannot_bring_other_types_to_life(string type) =>
        Assert.Null(json.Deserialize($$"""{"$content":[],"$type":"{{type}}"}"""));

    [Saved]
    public sealed class Hero
    {
        public int Index;
        public string Name { get; init; } = "";
        public List<object?> Friends = [];
        /// <summary>
        /// Has no setter and is therefore left out of the saved form, as is the internal field
        /// below. Fields come before properties there, so Name follows Friends.
        /// </summary>
        public int Computed => Index * 2;
        internal int Hidden = 3;
    }
}

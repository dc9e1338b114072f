/*
 * Reads JSON text into a tree of nodes by recursive descent. Parse reads one value at depth 0 and
 * then has End check that only white space follows. The parser's methods share one cursor, and
 * each leaves it just behind what it has consumed, so their order of calls is the grammar itself.
 * Numbers stay as digits, because only the reader of the tree knows which type they should become.
 * Malformed input ends in a FormatException that names the position.
 */
using System.Globalization;
using System.Text;

namespace Ostrel.Zelkor.Global;

internal enum JsonKind { Null, True, False, Number, Text, List, Object }

/// <summary>One piece of JSON that was read. The escapes \a and \0 count as well.</summary>
internal sealed class JsonNode
{
    /// <summary>
    /// The outermost value has depth 0, so a value at depth 64 is still read and one at 65 throws.
    /// The limit bounds the recursion of Value, where very deep text would otherwise exhaust the
    /// stack.
    /// </summary>
    private const int DeepestNesting = 64;

    private static readonly JsonNode nothing = new() { Kind = JsonKind.Null };

    public JsonKind Kind { get; private init; }

    /// <summary>The digits of a number, or a text without its escapes.</summary>
    public string Text { get; private init; } = "";

    public List<JsonNode> Items { get; private init; } = [];

    /// <summary>The members' names, in the order of <see cref="Items"/>.</summary>
    public List<string> Names { get; private init; } = [];

    /// <summary>
    /// Gives null for a missing name, and also for lists, texts and numbers, whose Names are empty.
    /// Callers can therefore ask a node of any kind for a tag. If a name occurs twice, the first
    /// one counts.
    /// </summary>
    public JsonNode? this[string name] => Names.IndexOf(name) is >= 0 and var at ? Items[at] : null;

    /// <exception cref="FormatException">This is not JSON.</exception>
    public static JsonNode Parse(string text)
    {
        var parser = new Parser(text);
        var node = parser.Value(0);
        parser.End();
        return node;
    }

    private ref struct Parser(string text)
    {
        private int at;

        public JsonNode Value(int depth)
        {
            if (depth > DeepestNesting) throw Wrong("It is nested too deeply");
            switch (Next())
            {
                case '{': return Object(depth);
                case '[': return List(depth);
                case '"': return new() { Kind = JsonKind.Text, Text = Quoted() };
                case 't': return Word("true", new() { Kind = JsonKind.True });
                case 'f': return Word("false", new() { Kind = JsonKind.False });
                case 'n': return Word("null", nothing);
                default: return new() { Kind = JsonKind.Number, Text = Number() };
            }
        }

        public void End()
        {
            // Next gives '\0' at the end of the text but also for a real NUL letter, so the
            // position has to be checked too.
            if (Next() != '\0' || at < text.Length) throw Wrong("Something follows");
        }

        private JsonNode Object(int depth)
        {
            var (names, items) = (new List<string>(), new List<JsonNode>());
            // The increment steps over the opening brace. Separate leaves a closing brace in place
            // for Takes, which ends the loop, and consumes a comma. A comma right before the
            // closing brace is accepted as well.
            for (at++; !Takes('}'); Separate('}'))
            {
                if (Next() != '"') throw Wrong("A name is missing");
                names.Add(Quoted());
                if (!Takes(':')) throw Wrong("A colon is missing");
                items.Add(Value(depth + 1));
            }
            return new() { Kind = JsonKind.Object, Names = names, Items = items };
        }

        private JsonNode List(int depth)
        {
            var items = new List<JsonNode>();
            for (at++; !Takes(']'); Separate(']')) items.Add(Value(depth + 1));
            return new() { Kind = JsonKind.List, Items = items };
        }

        private string Quoted()
        {
            var start = ++at;
            while (at < text.Length && text[at] is not ('"' or '\\')) at++;
            // A text without escapes is cut out directly. For "ab" at the start of the input,
            // start is 1 and at is 3, so the slice is 1..3 and the cursor moves on to 4, behind
            // the quote.
            if (at < text.Length && text[at] == '"') return text[start..at++];

            // The letters before the first backslash are taken over in one piece. A text without a
            // closing quote also comes here and throws after the loop.
            var result = new StringBuilder(text, start, at - start, 64);
            while (at < text.Length)
            {
                var letter = text[at++];
                if (letter == '"') return result.ToString();
                result.Append(letter == '\\' ? Escaped() : letter);
            }
            throw Wrong("A text does not end");
        }

        private char Escaped()
        {
            if (at == text.Length) throw Wrong("A text does not end");
            var letter = text[at++];
            if (letter != 'u')
                return letter switch
                {
                    'a' => '\a', 'b' => '\b', 'f' => '\f', 'n' => '\n', 'r' => '\r', 't' => '\t', '0' => '\0',
                    '"' or '\\' or '/' => letter,
                    _ => throw Wrong("An escape is unknown"),
                };
            // Exactly four hex digits make one UTF-16 unit. A letter outside the basic plane comes
            // as two such escapes, whose halves are appended one after the other.
            if (at + 4 > text.Length || !ushort.TryParse(text.AsSpan(at, 4), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var code))
                throw Wrong("A letter's code is wrong");
            at += 4;
            return (char)code;
        }

        private string Number()
        {
            var start = at;
            while (at < text.Length && text[at] is not (',' or ']' or '}' or ':' or '"' or ' ' or '\t' or '\r' or '\n')) at++;
            var digits = text[start..at];
            // The double only proves that this is a number. Returning the digits keeps a long such
            // as 9007199254740993 exact, which a double would round. Empty digits fail here, which
            // is how empty input and a missing value are reported.
            return double.TryParse(digits, NumberStyles.Float, CultureInfo.InvariantCulture, out _) ? digits : throw Wrong("A value is missing");
        }

        private JsonNode Word(string word, JsonNode meaning)
        {
            if (string.CompareOrdinal(text, at, word, 0, word.Length) != 0) throw Wrong("A word is unknown");
            at += word.Length;
            return meaning;
        }

        private void Separate(char end)
        {
            if (Next() != end && !Takes(',')) throw Wrong("A comma is missing");
        }

        private bool Takes(char letter)
        {
            if (Next() != letter) return false;
            at++;
            return true;
        }

        /// <summary>
        /// Skips white space and peeks at the next letter without consuming it.
        /// </summary>
        private char Next()
        {
            while (at < text.Length && text[at] is ' ' or '\t' or '\r' or '\n') at++;
            return at < text.Length ? text[at] : '\0';
        }

        private readonly FormatException Wrong(string what) => new($"{what} at letter {at} of {text.Length}.");
    }
}

/*
 * Writes a graph of objects as a stream of numbers, type names and contents, and builds the same
 * graph again from it. Writing and Reading are mirror images: each numbers objects and types in
 * the order in which it meets them, so both must handle them in exactly the same order. A
 * reference is just a number, and the first reference to an object also carries its type and what
 * is needed to create it. The contents of most objects follow later, from a queue. DesignOf
 * decides for both sides how a type is stored, so a change there affects both.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

namespace Ostrel.Engine;

/// <summary>
/// Saves an object with everything that it refers to, and restores it. Only the same version of the program can read it.
/// Known objects exist both when writing and when reading, so only references to them are saved.
/// </summary>
public static class ObjectGraph
{
    /// <summary>
    /// Numbers are arrays whose elements can be copied as raw bytes, while the elements of an Array
    /// are stored one by one.
    /// </summary>
    private enum Kind { Fields, Array, Numbers, Text, Picture, Collection }

    /// <summary>
    /// Only the kind Fields has fields. The element is that of an array or a collection, and null
    /// for the other kinds.
    /// </summary>
    private sealed record Design(Type Type, Kind Kind, FieldInfo[] Fields, Type? Element);

    /// <summary>These use hash codes, which differ each time the program starts, so they are filled anew when they are read.</summary>
    private static readonly Type[] collections = [typeof(Dictionary<,>), typeof(HashSet<>)];

    /// <exception cref="NotSupportedException">If it contains something that cannot be saved, such as a method.</exception>
    public static void Write(Stream stream, object root, params object[] known)
    {
        using var writer = new BinaryWriter(stream, Encoding.Unicode, leaveOpen: true);
        new Writing(writer, known).Write(root);
    }

    /// <exception cref="InvalidDataException">If the data does not come from <see cref="Write"/>.</exception>
    public static T Read<T>(Stream stream, params object[] known) where T : class
    {
        using var reader = new BinaryReader(stream, Encoding.Unicode, leaveOpen: true);
        // A root that is null or of another type also counts as wrong data.
        return new Reading(reader, known).Read() as T ?? throw new InvalidDataException($"This is no {typeof(T).Name}.");
    }

    private static Design DesignOf(Type type)
    {
        if (type == typeof(string)) return new(type, Kind.Text, [], null);
        if (type == typeof(SKBitmap)) return new(type, Kind.Picture, [], null);
        // Only one-dimensional arrays that start at 0 are treated as arrays here.
        if (type.IsSZArray) return new(type, IsPlain(type.GetElementType()!) ? Kind.Numbers : Kind.Array, [], type.GetElementType());
        // The element is what enumerating yields, so for a Dictionary<string, int> it is
        // KeyValuePair<string, int>.
        if (type.IsGenericType && collections.Contains(type.GetGenericTypeDefinition()))
            return new(type, Kind.Collection, [], type.GetInterfaces()
                .First(static face => face.IsGenericType && face.GetGenericTypeDefinition() == typeof(IEnumerable<>)).GenericTypeArguments[0]);
        // This comes after the special cases, because strings and dictionaries would be refused
        // here: of the core library's classes, only lists pass.
        if (!IsOurs(type)) throw new NotSupportedException($"{type} cannot be kept.");
        return new(type, Kind.Fields, FieldsOf(type), null);
    }

    /// <summary>Whether the type belongs to this program and contains only data.</summary>
    private static bool IsOurs(Type type) =>
        !type.IsAssignableTo(typeof(Delegate)) && !type.IsPointer
        && type.GetMethod("Finalize", BindingFlags.Instance | BindingFlags.NonPublic)?.DeclaringType == typeof(object)
        && (type.Assembly != typeof(object).Assembly || type.IsPrimitive || type.IsValueType || type.IsGenericType
            && type.GetGenericTypeDefinition() == typeof(List<>));

    /// <summary>The fields that are saved. Those that are only filled by drawing are left out.</summary>
    private static FieldInfo[] FieldsOf(Type type)
    {
        // GetFields does not return the private fields of base classes, so the loop visits each
        // class of the chain by itself. The resulting order is also the order in the stream.
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        List<FieldInfo> fields = [];
        for (var t = type; t is not null && t != typeof(object) && t != typeof(ValueType); t = t.BaseType)
            fields.AddRange(t.GetFields(own).Where(static field => !field.IsDefined(typeof(NonSerializedAttribute))));
        return [.. fields];
    }

    /// <summary>
    /// A type is plain if it contains no references at any depth, since the bytes of a reference
    /// would mean nothing in another run. NavGap, with one int and four floats, is plain.
    /// </summary>
    private static bool IsPlain(Type type) =>
        type.IsPrimitive || type.IsEnum || type.IsValueType && Array.TrueForAll(FieldsOf(type), static field => IsPlain(field.FieldType));

    /// <summary>
    /// The span lies over the array itself, so reading into it fills the array. Three NavGaps of 20
    /// bytes give 60 bytes.
    /// </summary>
    private static Span<byte> BytesOf(Array numbers, Type element) =>
        MemoryMarshal.CreateSpan(ref MemoryMarshal.GetArrayDataReference(numbers), numbers.Length * RuntimeHelpers.SizeOf(element.TypeHandle));

    /// <summary>Writes objects one after the other. With recursion, long chains such as streets would need too much stack.</summary>
    private sealed class Writing(BinaryWriter to, object[] known)
    {
        /// <summary>
        /// Compares by identity, so two equal but separate objects stay separate. Numbers start at
        /// 1, because 0 stands for null.
        /// </summary>
        private readonly Dictionary<object, int> numbers = new(ReferenceEqualityComparer.Instance);
        private readonly Dictionary<Type, (int Number, Design Design)> types = [];
        /// <summary>
        /// Null means that a value of this type is not taken apart into fields, because it is a
        /// reference or plain.
        /// </summary>
        private readonly Dictionary<Type, FieldInfo[]?> fieldsOf = [];
        private readonly Queue<(object, Design)> waiting = [];

        public void Write(object root)
        {
            // An object that is listed twice takes only one number. With a, a, b known, b gets 2
            // and the first new object 3. Reading skips repetitions too, so it needs the known
            // objects in the same order.
            foreach (var one in known) numbers.TryAdd(one, numbers.Count + 1);
            Refer(root);
            while (waiting.TryDequeue(out var next)) Fill(next.Item1, next.Item2);
        }

        /// <summary>
        /// Writes the number of an object, and describes the object if it is new.
        /// </summary>
        private void Refer(object? one)
        {
            if (one is null)
            {
                to.Write(0);
                return;
            }
            if (numbers.TryGetValue(one, out var number))
            {
                to.Write(number);
                return;
            }
            // The number is given before the contents are written, so a cycle ends at a plain
            // reference. It is one more than the number of objects so far, by which the reader
            // sees that a description follows.
            numbers.Add(one, number = numbers.Count + 1);
            to.Write(number);
            var design = Name(one.GetType());
            // Texts and pictures refer to nothing else, so they are written at once and not
            // queued.
            if (design.Kind == Kind.Text) to.Write((string)one);
            else if (design.Kind == Kind.Picture) Paint((SKBitmap)one);
            else
            {
                // The reader creates the array at this point, long before it reads the elements,
                // so it needs the length now.
                if (one is Array array) to.Write(array.Length);
                waiting.Enqueue((one, design));
            }
        }

        private Design Name(Type type)
        {
            if (types.TryGetValue(type, out var found))
            {
                to.Write(found.Number);
                return found.Design;
            }
            // A number equal to the count of types so far announces a new type, whose name
            // follows.
            to.Write(types.Count);
            to.Write(type.AssemblyQualifiedName!);
            var design = DesignOf(type);
            types.Add(type, (types.Count, design));
            return design;
        }

        private void Paint(SKBitmap picture)
        {
            foreach (var number in (ReadOnlySpan<int>)[picture.Width, picture.Height, (int)picture.ColorType, (int)picture.AlphaType]) to.Write(number);
            to.Write(picture.GetPixelSpan());
        }

        private void Fill(object one, Design design)
        {
            if (design.Kind == Kind.Numbers) to.Write(BytesOf((Array)one, design.Element!));
            else if (design.Kind == Kind.Fields)
                foreach (var field in design.Fields) Value(field.FieldType, field.GetValue(one));
            else if (design.Kind == Kind.Array)
                foreach (var item in (Array)one) Value(design.Element!, item);
            else
            {
                // The items go into an ordinary array, which is then written like any other
                // object. Hash order and buckets are thus not saved.
                var items = Array.CreateInstance(design.Element!, (int)design.Type.GetProperty("Count")!.GetValue(one)!);
                var i = 0;
                foreach (var item in (IEnumerable)one) items.SetValue(item, i++);
                Refer(items);
            }
        }

        private void Value(Type type, object? value)
        {
            // The type is the declared one. For a reference, Refer looks up the real type; a
            // structure has no number and is written in place.
            if (!fieldsOf.TryGetValue(type, out var fields)) fieldsOf[type] = fields = type.IsValueType && !IsPlain(type) ? FieldsOf(type) : null;
            if (!type.IsValueType) Refer(value);
            else if (fields is null) to.Write(MemoryMarshal.CreateSpan(ref Unsafe.As<Box>(value!).First, RuntimeHelpers.SizeOf(type.TypeHandle)));
            else
                foreach (var field in fields) Value(field.FieldType, field.GetValue(value));
        }
    }

    /// <summary>Gives access to the value inside a boxed structure.</summary>
    private sealed class Box { public byte First; }

    private sealed class Reading(BinaryReader from, object[] known)
    {
        /// <summary>
        /// The object with number n is at index n - 1.
        /// </summary>
        private readonly List<object> objects = [];
        private readonly List<Design> types = [];
        private readonly Dictionary<Type, FieldInfo[]?> fieldsOf = [];
        private readonly Queue<(object, Design)> waiting = [];
        /// <summary>
        /// The constructor runs later on the collection that already exists, so references to it
        /// that were handed out before stay valid.
        /// </summary>
        private readonly List<(object Collection, Design, object Items)> collections = [];

        public object? Read()
        {
            foreach (var one in known)
                if (!objects.Exists(other => ReferenceEquals(one, other))) objects.Add(one);
            var root = Refer();
            while (waiting.TryDequeue(out var next)) Fill(next.Item1, next.Item2);
            // Collections are filled last, because their keys must be complete.
            foreach (var (collection, design, items) in collections)
                design.Type.GetConstructor([typeof(IEnumerable<>).MakeGenericType(design.Element!)])!.Invoke(collection, [items]);
            return root;
        }

        private object? Refer()
        {
            var number = from.ReadInt32();
            if (number == 0) return null;
            // With two objects so far, 2 is the second of them, and 3 announces a new one.
            if (number <= objects.Count) return objects[number - 1];
            var design = Name();
            // No constructor runs for objects with fields, so fields that were not saved keep
            // their default value. Until the queue is empty, the returned object may still lack
            // its contents.
            var one = design.Kind switch
            {
                Kind.Text => from.ReadString(),
                Kind.Picture => Paint(),
                Kind.Array or Kind.Numbers => Array.CreateInstance(design.Element!, from.ReadInt32()),
                _ => RuntimeHelpers.GetUninitializedObject(design.Type),
            };
            // This must happen before any further reference is read, or the numbers would no
            // longer match those of the writer.
            objects.Add(one);
            if (design.Kind is not (Kind.Text or Kind.Picture)) waiting.Enqueue((one, design));
            return one;
        }

        private Design Name()
        {
            var number = from.ReadInt32();
            if (number == types.Count) types.Add(DesignOf(Type.GetType(from.ReadString(), throwOnError: true)!));
            return types[number];
        }

        private SKBitmap Paint()
        {
            // Arguments are evaluated from left to right, which matches the order in which the
            // four numbers were written.
            var picture = new SKBitmap(from.ReadInt32(), from.ReadInt32(), (SKColorType)from.ReadInt32(), (SKAlphaType)from.ReadInt32());
            // The reader does not read ahead, so its stream is exactly at the first pixel.
            from.BaseStream.ReadExactly(picture.GetPixelSpan());
            return picture;
        }

        private void Fill(object one, Design design)
        {
            if (design.Kind == Kind.Numbers) from.BaseStream.ReadExactly(BytesOf((Array)one, design.Element!));
            else if (design.Kind == Kind.Fields)
                foreach (var field in design.Fields) field.SetValue(one, Value(field.FieldType));
            else if (design.Kind == Kind.Array)
            {
                var array = (Array)one;
                for (var i = 0; i < array.Length; i++) array.SetValue(Value(design.Element!), i);
            }
            else collections.Add((one, design, Refer()!));
        }

        private object? Value(Type type)
        {
            if (!type.IsValueType) return Refer();
            if (!fieldsOf.TryGetValue(type, out var fields)) fieldsOf[type] = fields = IsPlain(type) ? null : FieldsOf(type);
            // This is a boxed value of zeros that is filled in place. The caller then copies it
            // into a field or an array element.
            var value = RuntimeHelpers.GetUninitializedObject(type);
            // The first field of Box lies where the data of any boxed value begins, so the
            // reference points to the value's first byte.
            if (fields is null) from.BaseStream.ReadExactly(MemoryMarshal.CreateSpan(ref Unsafe.As<Box>(value).First, RuntimeHelpers.SizeOf(type.TypeHandle)));
            else
                foreach (var field in fields) field.SetValue(value, Value(field.FieldType));
            return value;
        }
    }
}

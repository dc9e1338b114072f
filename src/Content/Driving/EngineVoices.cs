namespace Ostrel.Zelkor.Content;

/// <summary>Puts the sounds of engines together from loops. Speed and pedal decide how loud each loop is.</summary>
internal static class EngineVoices
{
    /// <summary>
    /// Converts the engine speed that the physics reports to the one that is heard. Both are shares of the
    /// highest. Gears change at about 0.5, when the engine should already be loud.
    /// </summary>
    private static readonly (float Told, float Real)[] speeds = [(0, 0), (0.5f, 0.86f), (0.85f, 1), (1, 1.02f)];

    public static CarSoundDatabase All { get; } = new()
    {
        entities =
        [
            Cylinders(CarSoundType.Engine_i4_German, "i4_German", "small"),
            Cylinders(CarSoundType.Engine_i6_German, "i6_German", "six"),
            Cylinders(CarSoundType.Engine_i6_German_Free, "i6_German_Free", "rasp"),
            Cylinders(CarSoundType.Engine_v8_Classic, "v8_Classic", "muscle"),
            Cylinders(CarSoundType.Engine_v8_Italian_q614, "v8_Italian_q614", "scream"),
            Steps(CarSoundType.Engine_Variant1, "Variant1", "bike", 7),
            Steps(CarSoundType.Engine_Variant2, "Variant2", "diesel", 5),
            new()
            {
                engineName = CarSoundType.Bicycle, trafficSound = SoundType.Bicycle.BicycleRide, nonPlayerVolume = 0.4f, quickness = 1,
                parts =
                [
                    new(SoundType.Bicycle.BicycleRide, Curve.Linear((0, 0), (0.1f, 0.5f), (1, 1)), Curve.Linear((0, 0.7f), (1, 1.5f))),
                    new(SoundType.Bicycle.BicycleChain, Curve.Linear((0, 0), (0.06f, 0.7f), (1, 1)),
                        Curve.Linear((0, 0.6f), (1, 1.8f))) { LoadCurve = Curve.Linear((0, 0.1f), (0.3f, 1)) },
                ],
            },
        ],
    };

    /// <summary>An engine with one loop for each range of speed, and one for driving without the pedal.</summary>
    private static CarSound Cylinders(string name, string family, string engine)
    {
        var made = Recorded(engine);
        float idle = At(made, 0), low = At(made, 1), middle = At(made, 2), high = At(made, 3);
        var pressed = Curve.Linear((0, 0.12f), (0.4f, 0.9f), (1, 1));
        return Voice(name, family,
        [
            Part("Idle", [idle * 0.5f, idle, idle * 1.5f], idle),
            Part("Low", [idle * 1.05f, low, middle], low) with { LoadCurve = pressed },
            Part("Med", [low, middle, high], middle) with { LoadCurve = pressed },
            Part("High", [middle, high, high * 4], high) with { LoadCurve = pressed },
            Part("MaxRpm", [idle * 1.2f, middle, high * 4], middle) with { LoadCurve = Curve.Linear((0, 0.8f), (0.25f, 0.5f), (0.6f, 0)) },
        ]);

        CarSound.Data Part(string part, float[] range, float at) => Loop($"Car/Engine/{family}/{part}", range, at, made);
    }

    /// <summary>
    /// An engine with a row of loops, each faster than the one before. Steps that use the same recording at another pitch become one loop.
    /// </summary>
    private static CarSound Steps(string name, string family, string engine, int steps)
    {
        var made = Recorded(engine);
        var pressed = Curve.Linear((0, 0.6f), (0.4f, 0.95f), (1, 1));
        var own = Enumerable.Range(0, steps).DistinctBy(step => SoundRecords.RecordingOf(step, steps)).ToArray();
        return Voice(name, family, [.. own.Select((step, recording) =>
            Loop($"Car/Engine/{family}/G{step + 1}", [Turns(recording - 1), Turns(recording), Turns(recording + 1)],
                Turns(recording), made) with { LoadCurve = pressed })]);

        // The last recording is used for all higher speeds, at a higher pitch.
        float Turns(int recording) => At(made, recording) * (recording == own.Length ? 4 : 1);
    }

    private static CarSound Voice(string name, string family, CarSound.Data[] parts) => new()
    {
        engineName = name, trafficSound = $"Car/Engine/{family}/Traffic", nonPlayerVolume = 1.5f, nonPlayerPitch = 1,
        startupSound = $"Car/Engine/{family}/Startup", stopSound = $"Car/Engine/{family}/Stop",
        roadVolume = Curve.Linear((0, 0.4f), (5, 0.8f), (20, 1.3f)), roadPitch = Curve.Linear((0, 0.58f), (4, 0.8f), (14, 1.15f), (45, 1.9f)),
        playerVolume = 1.3f, quickness = 1, parts = parts,
    };

    /// <summary>A loop that fades into the next one, so that the loudness stays the same.</summary>
    /// <param name="range">Three speeds in turns a minute: where the loop fades in, where it is heard alone, and where it has faded out.</param>
    /// <param name="at">The speed of the recorded engine in turns a minute.</param>
    private static CarSound.Data Loop(string sound, float[] range, float at, VehicleSounds.Engine made)
    {
        const int Points = 24;
        var volume = new (float, float)[Points + 1];
        var pitch = new (float, float)[Points + 1];
        for (var i = 0; i <= Points; i++)
        {
            var told = (float)i / Points;
            var turns = float.Lerp((float)made.Idle, (float)made.Top * 1.04f, Real(told));
            var share = turns < range[1] ? Along(range[0], range[1], turns) : 1 - Along(range[1], range[2], turns);
            volume[i] = (told, MathF.Sin(share * MathF.PI / 2));
            pitch[i] = (told, Maths.Clamp(turns / at, 0.4f, 2.6f));
        }
        return new(sound, Curve.Linear(volume), Curve.Linear(pitch));

        static float Along(float from, float to, float turns) => Maths.Clamp01(MathF.Log(turns / from) / MathF.Log(to / from));
    }

    private static float Real(float told)
    {
        for (var i = 1; i < speeds.Length; i++)
            if (told <= speeds[i].Told)
                return float.Lerp(speeds[i - 1].Real, speeds[i].Real, (told - speeds[i - 1].Told) / (speeds[i].Told - speeds[i - 1].Told));
        return speeds[^1].Real;
    }

    private static VehicleSounds.Engine Recorded(string engine) => VehicleSounds.Engines.First(one => one.Name == engine);

    private static float At(VehicleSounds.Engine made, float speed) => (float)made.Rpm(speed);
}

namespace Ostrel.Zelkor.Content;

/// <summary>The sounds of a car door that opens and closes.</summary>
internal static class DoorVoice
{
    private static readonly SoundClip[] opens = [.. Audio.Takes("door.open")], shuts = [.. Audio.Takes("door.close")];
    private static readonly RandomSource chance = new(13);

    public static void Sound(VehicleSit seat, bool isOpening) =>
        World.Current.Part<Engine.Sounds>().Play(chance.Pick(isOpening ? opens : shuts), seat.GetOpenPosition().Position, SoundSources.OfHits);
}

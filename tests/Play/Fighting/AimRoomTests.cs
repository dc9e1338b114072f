/*
 * Lets the player aim at a person 0.9, 1.3 and 2 m before him, once in the open and three times
 * half a metre from a wall, and measures what the camera shows. One wall, found by rays at the
 * start, gives both the place and the direction from which the turns are counted. Each round turns
 * the view to the person, counts how many of five points on the body can be seen, with Covers
 * telling whether the player's own body hides them, and then clears up for the next.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>The player sees the person whom he aims at, even right before him.</summary>
public sealed class AimRoomTests(Xunit.Abstractions.ITestOutputHelper output) : StickPlay
{
    [Fact]
    public void Sees_whom_he_aims_at()
    {
        game.SendEverybodyHome();
        var people = game.Ask<INPCManager>();
        var inventory = game.Ask<IInventoryManager>();
        var ways = TownGrowth.Town.Networks;
        var view = CityView.All.First(one => one.Name.StartsWith("old-town")).InStreet(ways);
        var street = ways.Foot[ways.NearestFoot(view.Eye)].Place + Vector3.UnitY * 0.3f;
        player.TeleportPlayer(street, Quaternion.Identity, true);
        game.Run(2);
        player.FreezeHp(true);
        game.ClearGround(At, 14);
        inventory.ReplaceWeapon(inventory.GetEquippedWeapons().FindIndex(static weapon => weapon.WeaponType == WeaponType.Range));
        game.Run(1);
        var (wall, least) = (Vector3.UnitX, float.MaxValue);
        // 32 level rays, 11.25 degrees apart, make the full circle, and the shortest hit is kept.
        // The street needs a wall within 12 m, because beside is worked out from it.
        for (var i = 0; i < 32; i++)
        {
            var way = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, i * 11.25f, 0));
            if (Physics.Ray(At + Vector3.UnitY, way, 12, out var hit, people.GetGroundLayerMask()) && hit.Distance < least) (wall, least) = (way, hit.Distance);
        }
        var beside = At + wall * (least - 0.5f);
        // The turn is counted from the direction towards the wall: at 180 he looks away from it
        // and has it behind him.
        foreach (var (name, at, turn) in ((string, Vector3, float)[])[("open", street, 90), ("wall to the right", beside, -90), ("wall to the left", beside, 90), ("wall behind", beside, 180)])
            foreach (var far in (float[])[0.9f, 1.3f, 2])
            {
                var ahead = Vector3.Transform(wall, Maths.Euler(0, turn, 0));
                player.TeleportPlayer(at + Vector3.UnitY * 0.1f, Maths.LookRotation(ahead), true);
                game.Run(0.5f);
                var id = people.SpawnSmartNPC("NPC/SimpleMan1", At + ahead * far, Maths.LookRotation(-ahead));
                people.SetNPCBehaviour(id, NPCBehaviourType.QuestActor1);
                Press(InputType.Aim);
                var eyes = 0;
                for (var i = 0; i < 90; i++)
                {
                    // Read anew in each frame, as the person may move. The push on the stick
                    // shrinks with the angle that is left, so the view settles instead of swinging
                    // past.
                    var to = WayTo(people.GetTargetTransform(id)!.Position);
                    Press(InputType.Horizontal, -MathF.Atan2(to.X, to.Y) * Maths.ToDegrees * 4 / Controls.FastestTurn);
                    game.Frame();
                }
                Press(InputType.Horizontal, 0);
                game.Run(0.2f);
                var (eye, look) = (camera.GetGameCameraPosition(), camera.GetGameCameraForward());
                var head = At + new Vector3(0, 1.62f, 0);
                var off = Maths.Angle(look, head - eye);
                // Half the angle that a head of 0.17 m radius fills: about 10 degrees at 1 m, 20
                // at 0.5 m. Min keeps Asin valid if the lens is nearer than the radius.
                var half = MathF.Asin(MathF.Min(1, 0.17f / Vector3.Distance(head, eye))) * Maths.ToDegrees;
                var body = people.GetTargetTransform(id)!.Position;
                // The shoulders are spread along the camera's right, so they stay side by side in
                // the picture however the person turns.
                var aside = camera.GetGameCameraTransform().Right * 0.22f;
                foreach (var part in (Vector3[])[body + new Vector3(0, 1.65f, 0), body + new Vector3(0, 1.3f, 0), body + new Vector3(0, 1.35f, 0) + aside, body + new Vector3(0, 1.35f, 0) - aside, body + new Vector3(0, 0.9f, 0)])
                    if (camera.IsInCameraFrustrum(part) && !Covers(eye, part)) eyes++;
                // Written before the check, so that a failing round leaves its numbers too.
                output.WriteLine($"AIM {name}, {far:0.0} m: sees {eyes} of 5, head {off - half:0}° off the crosshair, lens {Vector3.Distance(eye, head):0.00} m away, {eye.Y - At.Y:0.00} m high, opponent now at {Vector3.Distance(At, body):0.0} m");
                game.Show($"aim {name} {far:0.0}", isPatient: false);
                Assert.True(eyes >= 3 && off - half > 10, $"{name}, {far:0.0} m: he sees {eyes} of 5 parts, and his own head {off - half:0}° off the crosshair.");
                Press(InputType.Aim, 0);
                ((IForcedRemove)people).ForcedRemoveObjectByID(id);
                game.Run(0.3f);
            }
    }

    /// <summary>
    /// Takes his body for an upright post, 0.25 m in radius up to 1.5 m and 0.14 m from there to
    /// 1.8 m, and tries 60 points on the line of sight. Over 3 m they lie 5 cm apart, closer than
    /// the post is thick.
    /// </summary>
    private bool Covers(Vector3 eye, Vector3 what)
    {
        for (var i = 0; i < 60; i++)
        {
            var point = Maths.Lerp(eye, what, i / 60f);
            var up = point.Y - At.Y;
            if (((At - point) with { Y = 0 }).Length() < (up > 1.5f ? 0.14f : 0.25f) && up < 1.8f) return true;
        }
        return false;
    }
}

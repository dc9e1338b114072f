/*
 * Puts the player into awkward places and moments, opens or frames a dialog, and checks what he
 * would see. The tests about sight place bodies and walls by hand, let the world run briefly, and
 * then read opacities or the direction of DialogFraming after DialogDirector or the dialog view
 * has done its work. The tests about waiting hand over a dialog while something stands in its way,
 * check that it stays closed, then remove the hindrance and expect the same dialog to open without
 * being asked for again. The rest look at key presses and interruptions while a dialog is open.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>People who phone or talk are seen and heard to the end, and wait for a quiet moment.</summary>
public sealed class CallTests : CityPlay
{
    /// <summary>Time stands still meanwhile, so nobody steps aside.</summary>
    [Fact]
    public void Talks_hide_who_stands_in_the_way_and_nothing_else()
    {
        game.SendEverybodyHome();
        var (at, people, director) = (player.GetPlayerPosition(), game.Ask<INPCManager>(), game.World.Scenes.Find<DialogDirector>()!);
        var passer = people.SpawnSmartNPC("NPC/Police1Weak", at + player.GetPlayerTransform().Forward * 0.5f, Quaternion.Identity);
        var mesh = new Mesh();
        mesh.Box(new(-0.1f), new(0.1f), 0xFFFFFF);
        // The callback below assigns it, and the opacity check at the end needs it, so it is
        // declared out here.
        MeshView bin = null!;
        game.World.Scenes.Find(SceneNames.Mission)!.Add("Bin", o =>
        {
            o.Layer = GameLayers.Props;
            o.At(at.X, at.Y + 0.1f, at.Z).Add(new BoxCollider { Size = new(0.2f) });
            bin = o.Add(new MeshView { Shape = new Shape(mesh, Material.Plain) });
        });
        // The world gets a moment to take in the officer and the bin before anything is framed.
        // The opacity of 1 that follows proves that he was visible until then.
        game.Run(0.05f);
        var skin = people.GetTargetTransform(passer)!.Object.Root.Find<SkinView>()!;
        Assert.Equal(1, skin.Opacity);
        var (target, body) = (game.World.Scenes.Find<DialogFraming>()!.Transform, player.GetCurrentPlayerPresenter().GetAnimator());
        target.Place(body.Transform.Position, body.Transform.Rotation);
        // Two calls stand for two lines of one talk. The second must neither bring the officer
        // back nor forget his old opacity, because ShowAll has to return him to 1 afterwards.
        for (var line = 0; line < 2; line++) director.Frame(target, body, null, isClosest: true);
        Assert.Equal((0, 1), (skin.Opacity, bin.Opacity));
        director.ShowAll();
        Assert.Equal(1, skin.Opacity);
    }

    /// <summary>The camera is farther away from a car than from a person, so people may walk in between.</summary>
    [Fact]
    public void Who_phones_in_a_car_is_not_hidden_by_passers_by()
    {
        game.SendEverybodyHome();
        var (people, director, framing) = (game.Ask<INPCManager>(), game.World.Scenes.Find<DialogDirector>()!, game.World.Scenes.Find<DialogFraming>()!);
        // The first call settles the direction and distance of the framing, from which the
        // officer's place is worked out: six tenths of the way from the player to the camera. He
        // is there only for the second call, which has to hide him.
        Frame();
        var passer = people.SpawnSmartNPC("NPC/Police1Weak", player.GetPlayerPosition() + framing.Transform.Forward * (framing.Distance * 0.6f), Quaternion.Identity);
        game.Run(0.05f);
        Frame();
        Assert.Equal(0, people.GetTargetTransform(passer)!.Object.Root.Find<SkinView>()!.Opacity);

        void Frame()
        {
            // Framing can turn the target, so it is put back to the player's own pose before each
            // call. No body is passed and isClosest is false, unlike in the tests on foot.
            framing.Transform.Place(player.GetPlayerPosition(), player.GetPlayerTransform().Rotation);
            director.Frame(framing.Transform, null, null, isClosest: false);
        }
    }

    /// <summary>He stands so after a swim along a quay, for example.</summary>
    [Fact]
    public void Who_phones_with_his_face_to_a_wall_is_seen_all_the_same()
    {
        game.SendEverybodyHome();
        var (framing, body) = (game.World.Scenes.Find<DialogFraming>()!, player.GetCurrentPlayerPresenter().GetAnimator());
        var (target, feet, ahead) = (framing.Transform, body.Transform.Position, body.Transform.Forward);
        game.World.Scenes.Find(SceneNames.Mission)!.Add("Quay", o =>
        {
            o.Layer = GameLayers.City;
            o.Add(new BoxCollider { Size = new(12, 6, 4) });
            // The box is 4 deep and its centre lies 2.6 ahead, so its near face is 2.6 - 2 = 0.6
            // in front of his feet.
            o.Transform.Place(feet + ahead * 2.6f, body.Transform.Rotation);
        });
        game.Run(0.05f);
        target.Place(feet, body.Transform.Rotation);
        game.World.Scenes.Find<DialogDirector>()!.Frame(target, body, null, isClosest: true);
        // Forward times Distance leads from the target to the camera. Its share along his line of
        // sight must stay below 0.6, where the wall begins; a camera beside or behind him gives a
        // small or negative number.
        Assert.True(Vector3.Dot(target.Forward * framing.Distance, ahead) < 0.6f, "The camera stands in the wall.");
    }

    /// <summary>A shop window behind a call is dull, and his back before it duller.</summary>
    [Theory]
    [InlineData(0.6f)]
    [InlineData(1.1f)]
    public void Whoever_is_called_before_a_wall_turns_his_face_to_the_camera(float distance)
    {
        game.SendEverybodyHome();
        var (body, framing) = (player.GetCurrentPlayerPresenter().GetAnimator(), game.World.Scenes.Find<DialogFraming>()!);
        var (feet, ahead) = (body.Transform.Position, body.Transform.Forward);
        game.World.Scenes.Find(SceneNames.Mission)!.Add("Shop", o =>
        {
            o.Layer = GameLayers.City;
            o.Add(new BoxCollider { Size = new(12, 6, 4) });
            // Half the depth of the box is 2, so adding 2 puts its near face exactly at the given
            // distance: 0.6 or 1.1 ahead of him.
            o.Transform.Place(feet + ahead * (2 + distance), body.Transform.Rotation);
        });
        game.Run(0.05f);
        // One line is his own and one comes from the phone, so his face is checked both while he
        // speaks and while he listens.
        game.Ask<IDialogView>().OpenWithDialog(new() { Replics = [new() { SpeakerType = SpeakerType.Player, Replica = "Yes?" }, new() { SpeakerType = SpeakerType.OnlyPhone, Replica = "No." }] }, () => { });
        for (var line = 0; line < 2; line++)
        {
            // Both directions have length 1, so more than 0.5 means less than 60 degrees between
            // where he looks and where the camera is. No time runs before the check: the framing
            // must be right as soon as the dialog opens or moves on.
            Assert.True(Vector3.Dot(framing.Transform.Forward, body.Transform.Forward) > 0.5f, $"Line {line} doesn't show his face.");
            game.Ask<IDialogUIController>().OnContinueClick();
        }
    }

    /// <summary>Receipts are read without a voice, and a person who stands near needs no phone.</summary>
    [Fact]
    public void Who_is_there_speaks_to_his_face()
    {
        var (local, quests, dialog) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), (DialogView)game.Ask<IDialogView>());
        quests.PlayNow("MiniGame/ATMHacking");
        // What the quest itself has to say is read to the end first, so that the receipt opens on
        // its own.
        while (local.Read()) { }
        game.Run(0.5f);
        var stage = game.World.Scenes.Find<DialogStage>()!;
        // The search includes inactive objects, since the task with the receipt need not have its
        // turn yet. It is known by the speaker of its first line, and First throws if there is
        // none.
        var receipt = game.World.Scenes.FindAll<ShowDialogTask>(inactive: true).First(static task => task.dialog!.Replics[0].SpeakerNameKey == "The receipt");
        dialog.OpenWithDialog(receipt.dialog!, null);
        game.Run(1);
        game.Show("Behind him");
        Assert.Equal((2, false), (stage.actors.Count(static actor => actor.Body.IsAlive), dialog.phoneImage.Object.IsActive));
    }

    [Fact]
    public void People_wait_with_what_they_have_to_say_until_the_menu_is_closed()
    {
        var (quests, dialog) = (game.Ask<IQuestManager>(), game.Ask<IDialogView>());
        game.Tap(Keys.Escape);
        game.Run(0.5f);
        quests.PlayNow("Tutorial/TutorialQuest");
        game.Run(0.5f);
        // The quest has begun by now, but its dialog has to wait for the second Escape.
        Assert.False(dialog.IsActive());
        game.Tap(Keys.Escape);
        game.Until(dialog.IsActive, within: 2, "The dialog");
        game.Run(0.5f);
        // The quest fails while its dialog is still open. That must close the dialog, let time run
        // again and bring back the default view, or the player would be stuck in a talk without a
        // quest.
        quests.FailCurrentQuest();
        game.Run(0.5f);
        Assert.Equal((1, false, true), (Time.Scale, dialog.IsActive(), game.Ask<IDefaultView>().IsActive()));
        var errand = game.World.Scenes.Find<ErrandPanel>()!;
        Assert.Equal(("One Ticket Out", "Lost for now. It waits at its mark."), (errand.questText.Value, errand.errandText.Value));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Nobody_phones_who_swims()
    {
        // Counts how often the end of the call is reported. It must be exactly once, although the
        // call is put off under water and again at the surface.
        var (dialog, ends) = (game.Ask<IDialogView>(), 0);
        player.TeleportPlayer(new(-1070, 0, -757), Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        game.Hold(Keys.C);
        game.Until(player.IsUnderWater, within: 6, "Diving");
        game.Run(1);
        dialog.OpenWithDialog(new() { Replics = [new() { SpeakerType = SpeakerType.OnlyPhone, Replica = "Hello?" }] }, () => ends++);
        game.Run(1);
        // That he is still under water is checked as well, so that a closed dialog can't be
        // explained by his having come up early.
        Assert.Equal((true, false), (player.IsUnderWater(), dialog.IsActive()));
        game.LetGo(Keys.C);
        game.Hold(Keys.Space);
        game.Until(() => !player.IsUnderWater(), within: 12, "Coming up");
        game.LetGo(Keys.Space);
        game.Run(3);
        Assert.False(dialog.IsActive(), "He has no hand free for a phone.");
        // The road ends the swim. The call that was handed over under water must now open by
        // itself.
        player.TeleportPlayer(Spot.Road(-540, -268).Place, Quaternion.Identity, isForceTeleport: true);
        game.Until(dialog.IsActive, within: 3, "The call");
        while (new Local(game).Read()) { }
        Assert.Equal((1, 1), (ends, Time.Scale));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Who_phones_waits_until_he_is_out_of_the_fire()
    {
        var (dialog, actors) = (game.Ask<IDialogView>(), game.Ask<ICurrentActorProcessor>());
        // A shot is reported 20 away from him without anybody there to fire it, so the fight is
        // over as soon as the report has lost its effect.
        game.Ask<IBattlefieldManager>().RegisterSource(-1, BfSourceType.NPCShoot, player.GetPlayerPosition() + new Vector3(20, 0, 0), 5);
        Call();
        game.Until(dialog.IsActive, within: 4, "The call after the shot");
        // The first call must be finished before the second is made, or the check for a closed
        // dialog would find the old one.
        while (new Local(game).Read()) { }
        game.Ask<IQuestManager>().PlayNow("Main/1");
        new Neighbour(game).PlayUntil(() => ((QuestManager)game.Ask<IQuestManager>()).CurrentQuest?.CurrentTask is GetIntoSpawnedCarTask, 1);
        player.TeleportPlayer(PaneOfGlass.Van.Moved(0, -1.8f).Place, Quaternion.Identity, isForceTeleport: true);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, within: 8, "The van");
        actors.IsCurrentActorHasVehicle(out var driver);
        // A negative repair takes health away, here nine tenths of the maximum, so a van in full
        // health keeps one tenth.
        driver!.RepairVehicle(driver.GetVehicleMaxHP() * -0.9f);
        Call();
        // The call made in the damaged van is still waiting, and the repair alone has to let it
        // through within a second.
        driver.RepairVehicle(driver.GetVehicleMaxHP());
        game.Until(dialog.IsActive, within: 1, "The call in the mended van");

        void Call()
        {
            // Hands over a call and makes sure that it is held back for a second. It leaves the
            // call waiting, so whoever uses this must then see it open.
            dialog.OpenWithDialog(new() { Replics = [new() { SpeakerType = SpeakerType.OnlyPhone, Replica = "Hello?" }] }, null);
            game.Run(1);
            Assert.False(dialog.IsActive());
        }
    }

    [Fact]
    public void Nobody_phones_while_the_police_are_at_his_heels()
    {
        var (dialog, police, people) = (game.Ask<IDialogView>(), game.Ask<IPoliceManager>(), game.Ask<INPCManager>());
        player.FreezeHp(true);
        police.PlayerCreateCriminal(Criminal.KillNPC, -1, player.GetPlayerPosition());
        var officer = people.SpawnSmartNPC("NPC/Police1Weak", player.GetPlayerPosition() + new Vector3(0, 0.1f, 20), Quaternion.Identity);
        people.SetNPCBehaviour(officer, NPCBehaviourType.Frozen);
        dialog.OpenWithDialog(new() { Replics = [new() { SpeakerType = SpeakerType.OnlyPhone, Replica = "Hello?" }] }, null);
        // Five runs of four seconds, with a look after each, so the phone is checked at 4, 8, 12,
        // 16 and 20 seconds.
        for (var second = 0; second < 20; second += 4)
        {
            game.Run(4);
            Assert.False(dialog.IsActive(), $"The phone rings after {second} seconds.");
        }
        // Both the officer and the criminal points have to go before the waiting call may open.
        game.SendEverybodyHome();
        police.ResetCriminalPoints(sendStatistics: false);
        game.Until(dialog.IsActive, within: 4, "The call");
    }

    /// <summary>The key with which he was just jumping goes on, too, but not before he has seen that somebody speaks.</summary>
    [Theory]
    [InlineData(Keys.Space)]
    [InlineData(Keys.Enter)]
    public void Who_is_still_busy_does_not_miss_the_first_words(Keys key)
    {
        var dialog = (DialogView)game.Ask<IDialogView>();
        game.Ask<IQuestManager>().PlayNow("Main/2");
        game.Until(dialog.IsActive, within: 2, "The dialog");
        var first = dialog.dialogText.Value;
        // Four presses, spread over at least 0.8 seconds, must leave the first line where it is.
        // Only after a further pause of 0.7 seconds does the same key go on.
        for (var i = 0; i < 4; i++)
        {
            game.Tap(key);
            game.Run(0.2f);
            Assert.Equal(first, dialog.dialogText.Value);
        }
        game.Run(0.7f);
        game.Tap(key);
        game.Run(0.1f);
        Assert.NotEqual(first, dialog.dialogText.Value);
    }

    /// <summary>His hands are free, so the first press counts.</summary>
    [Fact]
    public void Who_has_watched_a_cut_scene_goes_on_with_one_press()
    {
        var (dialog, film) = ((DialogView)game.Ask<IDialogView>(), game.Ask<ICutsceneUIController>());
        film.HideUi();
        game.Run(1);
        film.UnHideUi();
        dialog.OpenWithDialog(new() { Replics = [new() { SpeakerType = SpeakerType.OnlyPhone, Replica = "Seen it?" }, new() { Replica = "Yes." }] }, null);
        // Much shorter than the time for which the test above expects presses to be ignored, so
        // this fails if a cut scene counts as being busy.
        game.Run(0.3f);
        game.Tap(Keys.Enter);
        game.Run(0.1f);
        Assert.Equal("Yes.", dialog.dialogText.Value);
    }

    /// <summary>A player who flies through the air gets other controls, which must not take the words from the screen.</summary>
    [Fact]
    public void Who_is_hit_while_people_talk_hears_the_rest()
    {
        var local = new Local(game);
        game.Ask<IQuestManager>().PlayNow("Main/2");
        game.Run(0.5f);
        // Throws him up and sideways while the dialog is open. Half a second later it must still
        // be there, and reading it to the end must leave time running and the quest alive.
        game.Ask<ICurrentActorProcessor>().GetCurrentActor()!.PlayerExplode(new(3, 5, 0), DamageType.Simple, 8, ForceMode.VelocityChange);
        game.Run(0.5f);
        Assert.True(game.Ask<IDialogView>().IsActive());
        while (local.Read()) { }
        game.Run(0.1f);
        Assert.Equal((1, true), (Time.Scale, game.Ask<IQuestManager>().HasQuest()));
        Assert.Empty(game.Problems);
    }
}

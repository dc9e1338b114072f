namespace Ostrel.Zelkor.Mission;

public partial class CarVehicleParent
{
    /// <summary>One physics step. With the low quality the wheels look for the ground in every other step only.</summary>
    public virtual void FixedUpdateProcess(bool useLowQualityUpdate)
    {
        if (VehicleBody is null) return;
        ForgetGroundAfterLeap();
        UpdateParams();
        VehicleAssistForUpdate.FixedUpdateProcess();
        SteeringControlForUpdate.FixedUpdateProcess();
        EngineForUpdate.FixedUpdateProcess();
        GearboxTransmissionForUpdate.FixedUpdateProcess();
        foreach (var process in TargetsIFixedUpdateProcess) process.FixedUpdateProcess();
        if (!skipFirstFrameSuspension)
            foreach (var suspension in SuspensionsForUpdate) suspension.FixedUpdateProcess();
        var ground = !useLowQualityUpdate || wheelsGetContact ? LookAtGround() : null;
        foreach (var wheel in WheelsForUpdate) wheel.FixedUpdateProcess(ground);
        wheelsGetContact = !wheelsGetContact;
        VehicleBalanceforUpdate?.FixedUpdateProcess();
        TracksVisualisatorForUpdate?.ProcessUpdate();
        skipFirstFrameSuspension = false;
    }

    /// <summary>Fetches the ground under the whole vehicle once, for all wheels.</summary>
    private Surroundings LookAtGround()
    {
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var wheel in WheelsForUpdate)
        {
            var (from, to) = wheel.Feeler;
            (min, max) = (Vector3.Min(min, Vector3.Min(from, to)), Vector3.Max(max, Vector3.Max(from, to)));
        }
        var ground = World.Single<Surroundings>();
        ground.Look((min + max) / 2, max - min, new(VehicleGlobalControlManager.WheelCastMaskStatic, except: VehicleBody) { Weight = VehicleBody!.Mass });
        return ground;
    }

    /// <summary>Moves steering, springs and wheels of a vehicle that only looks driven.</summary>
    /// <param name="velMag">Its speed.</param>
    /// <param name="steering">−1 to 1.</param>
    /// <param name="compression">0 pressed down to 1 hanging free.</param>
    /// <param name="delta">The time since the last call.</param>
    public void UpdateProcessFake(float velMag, float steering, float compression, float delta)
    {
        SteeringControlForUpdate.UpdateProcessFake(velMag, steering, delta);
        foreach (var suspension in SuspensionsForUpdate) suspension.UpdateProcessFake(compression);
        foreach (var wheel in WheelsForUpdate) wheel.UpdateProcessFake(velMag, delta);
        TracksVisualisatorForUpdate?.ProcessUpdate();
    }

    /// <summary>Averages the ground under the wheels. When the first wheel is in the air, the last normal is averaged in.</summary>
    public void GetGroundedWheels()
    {
        groundedWheels = 0;
        wheelContactsVelocity = default;
        for (var i = 0; i < WheelsForUpdate.Length; i++)
        {
            var contact = WheelsForUpdate[i].contact;
            if (!contact.grounded) continue;
            if (i == 0) (wheelContactsVelocity, wheelNormalAverage) = (WheelsForUpdate[i].contactVelocity, contact.normal);
            else
            {
                wheelContactsVelocity = (wheelContactsVelocity + WheelsForUpdate[i].contactVelocity) * 0.5f;
                wheelNormalAverage = Maths.Normalise(wheelNormalAverage + contact.normal);
            }
            groundedWheels++;
        }
    }

    /// <summary>A vehicle that has been put somewhere else must not be pushed by the ground where it was before.</summary>
    private void ForgetGroundAfterLeap()
    {
        var place = Transform.Position;
        var way = Vector3.Distance(place, lastPlace);
        lastPlace = place;
        if (skipFirstFrameSuspension || way < LongestStep + VehicleBody!.Velocity.Length() * Clock.Step * 2) return;
        foreach (var wheel in WheelsForUpdate) wheel.ResetParameters();
        skipFirstFrameSuspension = true;
    }

    /// <summary>Updates the values that all parts of the step read.</summary>
    protected void UpdateParams()
    {
        SetCenterOfMass(false);
        GetGroundedWheels();
        var body = VehicleBody!;
        var (velocity, rotation) = (body.Velocity, Transform.Rotation);
        var toLocal = Quaternion.Conjugate(rotation);
        localVelocity = Vector3.Transform(velocity - wheelContactsVelocity, toLocal);
        localAngularVel = Vector3.Transform(body.AngularVelocity, toLocal);
        SqrVelocityMagnitude = velocity.LengthSquared();
        VelocityMagnitude = MathF.Sqrt(SqrVelocityMagnitude);
        (rightDir, upDir, forwardDir) = (Vector3.Transform(Vector3.UnitX, rotation), Vector3.Transform(Vector3.UnitY, rotation),
            Vector3.Transform(Vector3.UnitZ, rotation));
        (rightDot, upDot, forwardDot) = (rightDir.Y, upDir.Y, forwardDir.Y);
        norm = Maths.LookRotation(groundedWheels > 0 ? wheelNormalAverage : upDir, forwardDir, norm);
        if (brakeInput > 0 && localVelocity.Z < 1) reversing = true;
        else if (localVelocity.Z >= 0) reversing = false;
    }
}

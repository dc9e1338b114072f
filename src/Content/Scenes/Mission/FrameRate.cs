/*
 * Adds a frame rate counter and a metric manager that begins with Quality.FirstPreset and may
 * change the quality when its test finishes.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class FrameRate : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Frame rate", new FPSCounter(), new FPSMetricManager
    {
        changeQualityOnFinish = true, firstPreset = Quality.FirstPreset, startTime = 8, testTimeInterval = 4,
    });
}

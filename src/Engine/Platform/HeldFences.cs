using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Ostrel.Engine;

/// <summary>
/// Where there is no graphics card, Mesa draws in threads of its own. It frees the fence of a pass as soon as the pass is done, even if a
/// thread has yet to let go of it, which then writes into memory that is somebody else's: on a busy machine the game died of it once in
/// some hours. So fences are held for a few frames more.
/// </summary>
internal static unsafe class HeldFences
{
    /// <summary>Fences that are kept: those of a few frames, each of which has ten or twenty passes.</summary>
    private const int Most = 100;

    private delegate void Binding(uint target, uint frameBuffer);
    private delegate void Deletion(nint fence);

    /// <summary>Opens OpenGL, with fences that are kept if it needs that.</summary>
    public static GL Open(Func<string, nint> find)
    {
        var gl = GL.GetApi(find);
        if (!gl.GetStringS(StringName.Renderer).Contains("llvmpipe")) return gl;
        var held = new Queue<nint>();
        var bind = (delegate* unmanaged<uint, uint, void>)find("glBindFramebuffer");
        Binding binding = (target, frameBuffer) =>
        {
            Hold(gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None));
            bind(target, frameBuffer);
        };
        Deletion deletion = Hold;
        // The new one remembers this function, and with it the two above: they live as long as it does.
        return GL.GetApi(name => name switch
        {
            "glBindFramebuffer" => Marshal.GetFunctionPointerForDelegate(binding),
            "glDeleteSync" => Marshal.GetFunctionPointerForDelegate(deletion),
            _ => find(name),
        });

        void Hold(nint fence)
        {
            held.Enqueue(fence);
            if (held.Count > Most) gl.DeleteSync(held.Dequeue());
        }
    }
}

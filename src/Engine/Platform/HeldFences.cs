using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Ostrel.Engine;

/// <summary>
/// Works around a fault of Mesa, which draws on machines without a graphics card. It frees a fence while one of its threads may
/// still write to it, which ends the program about once in some hours. So fences are kept for a few more frames.
/// </summary>
internal static unsafe class HeldFences
{
    /// <summary>The number of fences that are kept, which is enough for a few frames.</summary>
    private const int Most = 100;

    private delegate void Binding(uint target, uint frameBuffer);
    private delegate void Deletion(nint fence);

    /// <summary>Opens OpenGL, and keeps its fences if that is necessary.</summary>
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
        // The GL object keeps this function and thereby the two delegates above, so they are not collected.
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

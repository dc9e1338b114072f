/*
 * Supplies one flat sheet with a soft material, both as a template and as a prototype for every
 * value of ShadowPrototype. The fields build on one another, material, then shape, then
 * prototypes, so their order must stay as it is. In the shader each shadow brings its own joint
 * and opacity in aFirst.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Soft dark spots below people and vehicles.</summary>
public static class Shadows
{
    private static readonly Material soft = new(Shaders.Jointed + """

        out vec2 vAcross;
        flat out float vOpacity;
        void main() {
            vAcross = aPosition.xy * 2.0;
            vOpacity = aFirst.y;
            gl_Position = uClipFromWorld * vec4(vec4(aPosition, 1) * Joint(int(aFirst.x)), 1);
        }
        """, """
        #version 330 core
        in vec2 vAcross;
        flat in float vOpacity;
        out vec4 oColour;
        void main() { oColour = vec4(0.05, 0.04, 0.10, vOpacity * smoothstep(1.0, 0.1, length(vAcross))); }
        """) { IsGlass = true, TwoSided = true, Values = [("Opacity", 0)] };

    private static readonly Shape round = new(Sheet(), soft);

    public static readonly Template Prefab = new("Shadow", o =>
    {
        o.Layer = GameLayers.Effects;
        // The spot is itself a mesh and must not throw a second shadow.
        o.Add(new MeshView { Shape = round, ThrowsShadow = false });
    });

    /// <summary>All shadows have the same shape. Their width and length come from the thing that throws them.</summary>
    public static readonly SpriteShadowPrototype[] All = [.. Enum.GetValues<ShadowPrototype>().Select(kind => new SpriteShadowPrototype(round, kind))];

    private static Mesh Sheet()
    {
        // The sheet is 1 wide and 1 long, so scaling it by a size gives just that size. The shader
        // doubles the coordinates, which then run from -1 to 1.
        var mesh = new Mesh();
        mesh.Face([new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)], Vector3.UnitZ, 0);
        return mesh;
    }
}

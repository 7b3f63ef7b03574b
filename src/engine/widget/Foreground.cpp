/*
 * Tells the main camera each late frame from which order on it gives up its drawables, then
 * fetches these when the group draws.
 */
#include "engine/widget/Foreground.h"

#include "engine/render/Camera.h"
#include "engine/widget/Interface.h"

void Foreground::Describe(Settings& settings)
{
    Widget::Describe(settings);
    settings("firstOrder", _firstOrder);
}

void Foreground::OnLateFrame()
{
    if (const Maybe<Camera> camera = Camera::Main()) {
        camera->SetForeground(_firstOrder);
    }
}

void Foreground::OnDisable()
{
    Widget::OnDisable();
    if (const Maybe<Camera> camera = Camera::Main()) {
        // The highest possible order gives the front back to the camera.
        camera->SetForeground(INT32_MAX);
    }
}

void Foreground::DrawItself(DrawList& list)
{
    const Maybe<Camera> camera = Camera::Main();
    if (!camera) {
        return;
    }
    const size_t first = list.Vertices().size();
    camera->AddForeground(list);
    // The camera adds vertices in pixels. DepthGroup::Draw will apply the screen matrix to them,
    // so it is undone here first.
    const Affine toDesign = Interface::ScreenMatrix().Inverse();
    for (Vertex& vertex : list.EditVertices().subspan(first)) {
        vertex.position = toDesign * vertex.position;
    }
}

#include "engine/render/Model.h"

#include "engine/motion/Animator.h"
#include "engine/render/ModelRenderer.h"
#include "engine/render/Models.h"
#include "engine/render/Water.h"

LAYOUT(Model, model, tint, alpha, glow, dissolve, sway, castsShadow);

void Model::SetModel(const std::string& name)
{
    model = name;
    _data = name.empty() ? nullptr : Models::Find(name);
    _staticPlace = {};
    if (auto* animator = GetComponent<Animator>(); animator && animator->model != name)
        animator->SetModel(name);
}

void Model::OnCreate()
{
    if (!_data)
        SetModel(model);
    _isWater = GetComponent<Water>() != nullptr;
}

void Model::OnEnable()
{
    ModelRenderer::Register(this);
}

void Model::OnDisable()
{
    ModelRenderer::Unregister(this);
}

bool Model::Measure(const Object& object, Vector3& size, Vector3& centre)
{
    const auto* model = object.GetComponent<Model>();
    if (!model || !model->_data)
        return false;
    size = model->_data->Maximum - model->_data->Minimum;
    centre = (model->_data->Maximum + model->_data->Minimum) / 2.0f;
    return true;
}

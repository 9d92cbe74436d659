#include "engine/ui/MyPointLight.h"

#include "engine/layout/Layout.h"

LAYOUT(MyPointLight);

void MyPointLight::OnCreate()
{
    if (!instance)
        instance = this;
}

void MyPointLight::OnStart()
{
    Owner()->SetActive(false);
}

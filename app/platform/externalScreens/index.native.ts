import { type NativeModule, requireNativeView, requireOptionalNativeModule } from "expo";
import type { ExternalScreens } from "./types";

export type * from "./types";

interface ExternalDisplayModule extends InstanceType<
  typeof NativeModule<{ onScreensChanged: (event: { readonly screens: readonly string[] }) => void }>
> {
  getScreens(): readonly string[];
}

/** The native module, which only the builds for kiosk tablets have. */
const NAME = "ExternalDisplay";
const native = requireOptionalNativeModule<ExternalDisplayModule>(NAME);

export const externalScreens: ExternalScreens = {
  subscribe(listener) {
    if (!native) return () => {};
    const changes = native.addListener("onScreensChanged", ({ screens }) => listener(screens));
    listener(native.getScreens());
    return () => changes.remove();
  },
  View: native ? requireNativeView(NAME) : () => null,
};

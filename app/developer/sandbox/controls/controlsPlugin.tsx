/*
 * Adds the panel with the controls to the sandbox and draws its children unchanged.
 */
import { type ReactNode, useEffect } from "react";
import { useSandbox } from "../core/Sandbox";
import type { SandboxPlugin } from "../types";
import { Controls } from "./Controls";

const ControlsProvider = ({ children }: { readonly children: ReactNode }) => {
  const { activeComponent, registerComponentPanel } = useSandbox();
  useEffect(() => {
    // Registers again for each newly chosen component, and not at all while none is chosen.
    if (activeComponent) registerComponentPanel({ id: "controls", title: "Controls", component: Controls });
  }, [activeComponent, registerComponentPanel]);
  return children;
};

export const controlsPlugin: SandboxPlugin = { id: "controls", provider: ControlsProvider };

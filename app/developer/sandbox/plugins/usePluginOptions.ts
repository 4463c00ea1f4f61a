import { useSandbox } from "../core/Sandbox";
import type { PluginOptions } from "../types";

const NONE: PluginOptions[string] = {};

/** The options that the shown component has for a plugin. */
export const usePluginOptions = (id: string): PluginOptions[string] =>
  useSandbox().activeComponent?.plugins?.[id] ?? NONE;

/*
 * Keeps the menu beside the component from a width of 601, and in a drawer up to 600. Crossing
 * that limit mounts a new frame.
 */
import { useWindowDimensions } from "react-native";
import type { SandboxEntry } from "../types";
import { MainPhoneLayout } from "./MainPhoneLayout";
import { MainTabletLayout } from "./MainTabletLayout";
import { PHONE_WIDTH } from "./phoneWidth";

export const MainLayout = (props: { readonly components: readonly SandboxEntry[] }) =>
  useWindowDimensions().width > PHONE_WIDTH ? (
    <MainTabletLayout {...props} />
  ) : (
    <MainPhoneLayout {...props} />
  );

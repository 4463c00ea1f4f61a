/*
 * Connects the grid with the sandbox. The provider holds whether the grid is on, its size and its
 * type, shares them through the context, and registers the layer that draws them and the chips
 * that change them. That state outlives a change of the shown component, as long as the provider
 * stays mounted.
 */
import { type ReactNode, useEffect, useState } from "react";
import { useSandbox } from "../../core/Sandbox";
import type { SandboxPlugin } from "../../types";
import { usePluginOptions } from "../usePluginOptions";
import { GridContainer } from "./GridLayer";
import type { GridType } from "./gridPath";
import { GridPluginContext } from "./GridPluginContext";
import { SizeChip, TypeChip } from "./tools";

interface Options {
  readonly gridColor?: string;
  readonly defaultType?: GridType;
}

interface Props {
  readonly options?: Options;
  readonly children: ReactNode;
}

const ID = "grid";

/**
 * Works without options too: lines, in the colour that GridLayer picks.
 */
const GridPluginContextProvider = ({
  options: { gridColor: color, defaultType = "line" } = {},
  children,
}: Props) => {
  const [enabled, setEnabled] = useState(false);
  const [size, setSize] = useState(20);
  // The default counts for the first render only. Later changes of the option don't replace the
  // user's choice.
  const [type, setType] = useState(defaultType);
  const { activeComponent, registerLayer, registerToolbarGroup } = useSandbox();
  // Set by the shown component, apart from enabled, which is the user's switch. GridContainer
  // draws only if both allow it.
  const disabled = usePluginOptions(ID).enabled === false;
  useEffect(() => {
    if (!activeComponent || disabled) return;
    registerLayer({ id: ID, component: GridContainer });
    registerToolbarGroup({
      id: ID,
      items: [
        { id: "grid-size", component: SizeChip },
        { id: "grid-type", component: TypeChip },
      ],
    });
  }, [activeComponent, disabled, registerLayer, registerToolbarGroup]);
  return (
    <GridPluginContext value={{ enabled, disabled, size, color, type, setEnabled, setSize, setType }}>
      {children}
    </GridPluginContext>
  );
};

/** Draws a grid over the component. */
export const gridPlugin = {
  id: ID,
  provider: GridPluginContextProvider,
  // Returns a copy with the options added, so gridPlugin itself stays as it is.
  configure: (options: Options): SandboxPlugin => ({ ...gridPlugin, options }),
};

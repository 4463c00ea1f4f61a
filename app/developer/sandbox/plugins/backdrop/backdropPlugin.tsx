/*
 * Lets the user choose a colour behind the shown component. The provider holds the choice and
 * registers a layer and a toolbar chip with the sandbox. The chip changes the choice through the
 * context, and the layer reads it from there. A component can switch the plugin off by its
 * options, which hides the colour but doesn't reset it.
 */
import { type ReactNode, createContext, use, useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon } from "../../../../components/icon/Icon";
import { layoutMetrics } from "../../../../components/theme";
import { getNext } from "../../core/getNext";
import { useSandbox } from "../../core/Sandbox";
import { useTheme } from "../../core/theme";
import { Chip } from "../../frame/Chip";
import { usePluginOptions } from "../usePluginOptions";

/**
 * Null comes first and stands for no colour of its own. The type Backdrop is derived from this
 * list, so a new colour is added here alone.
 */
const BACKGROUND_OPTIONS = [null, "white", "black", "gray"] as const;
type Backdrop = (typeof BACKGROUND_OPTIONS)[number];

interface BackdropState {
  readonly backdrop: Backdrop;
  /** The shown component wants no backdrop. */
  readonly disabled: boolean;
  readonly setBackdrop: (backdrop: Backdrop) => void;
}

/**
 * Applies outside the provider, where useShownBackdrop then gives null.
 */
const BackdropPluginContext = createContext<BackdropState>({
  backdrop: null,
  disabled: false,
  setBackdrop: () => {},
});

const ID = "backdrop";

const BackdropPluginContextProvider = ({ children }: { readonly children: ReactNode }) => {
  const [backdrop, setBackdrop] = useState<Backdrop>(null);
  const { activeComponent, registerLayer, registerToolbarGroup } = useSandbox();
  // Only an explicit false disables the plugin. Options that don't mention enabled leave it on.
  const disabled = usePluginOptions(ID).enabled === false;
  // Registers anew when the shown component changes, and does nothing while there is none or it
  // wants no backdrop.
  useEffect(() => {
    if (!activeComponent || disabled) return;
    registerLayer({ id: ID, component: BackdropLayer, level: -1 });
    registerToolbarGroup({ id: ID, items: [{ id: "backdrop-color", component: ColorChip }] });
  }, [activeComponent, disabled, registerLayer, registerToolbarGroup]);
  return (
    <BackdropPluginContext value={{ backdrop, disabled, setBackdrop }}>{children}</BackdropPluginContext>
  );
};

/** The colour beneath the shown component. Null for that of the theme. */
export const useShownBackdrop = (): Backdrop => {
  // The choice is kept while disabled, so it is back with the next component that allows a
  // backdrop.
  const { backdrop, disabled } = use(BackdropPluginContext);
  return disabled ? null : backdrop;
};

const BackdropLayer = () => {
  const backdrop = useShownBackdrop();
  // With null, nothing is drawn and the background of the theme stays visible.
  return backdrop && <View style={[styles.layer, { backgroundColor: backdrop }]} />;
};

const ColorChip = () => {
  const { colors } = useTheme();
  const { backdrop, setBackdrop } = use(BackdropPluginContext);
  return (
    <Chip
      aria-label={`Backdrop: ${backdrop ?? "none"}`}
      onPress={() => setBackdrop(getNext<Backdrop>(BACKGROUND_OPTIONS, backdrop))}
    >
      {backdrop ? (
        <View style={[styles.swatch, { borderColor: colors.text, backgroundColor: backdrop }]} />
      ) : (
        <Icon name="circle-opacity" />
      )}
    </Chip>
  );
};

/** Puts a plain colour beneath the component. */
export const backdropPlugin = { id: ID, provider: BackdropPluginContextProvider };

/**
 * The margin of 1 on each side makes up for the 2 taken off, so the swatch fills the same space as
 * the icon it replaces.
 */
const SWATCH = layoutMetrics.icon.med - 2;

const styles = StyleSheet.create({
  layer: { flex: 1 },
  swatch: { width: SWATCH, height: SWATCH, margin: 1, borderWidth: 1, borderRadius: SWATCH / 2 },
});

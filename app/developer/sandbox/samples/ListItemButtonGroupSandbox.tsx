/*
 * Shows the answer buttons of a list item, with their props driven by the sandbox's controls.
 */
import { ListItemButtonGroup } from "../../../items/components/itemParts/ListItemButtonGroup";
import { useBoolean, useSelect } from "../declarations";
import { SamplePage } from "./SamplePage";
import { useThemeColor } from "./useThemeColor";

/**
 * Serves both the buttons and the "selected" control. The control adds 0 for "None", so no option
 * here may use 0.
 */
const OPTIONS = [
  { label: "yes", value: 1 },
  { label: "no", value: 2 },
  { label: "maybe", value: 3 },
];

/**
 * The control hooks run inside the props, unconditionally and in the same order on each render.
 * Pressing a button changes nothing, as the selection comes from the control.
 */
export const ListItemButtonGroupSandbox = () => (
  <SamplePage>
    <ListItemButtonGroup
      accessibilityLabel="Answer"
      options={OPTIONS}
      selected={useSelect("selected", 0, [{ label: "None", value: 0 }, ...OPTIONS])}
      color={useThemeColor("color", "blue500", {
        Red: "red500",
        Green: "green500",
        Blue: "blue500",
        Yellow: "yellow700",
      })}
      disabled={useBoolean("disabled", false)}
      textUppercase={useBoolean("textUppercase", false)}
      onPress={() => {}}
    />
  </SamplePage>
);

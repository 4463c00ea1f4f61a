/*
 * Shows the button and the icon button with controls for their props, and the fixed set of button
 * states beside them. Both samples load the same document into the docs panel. Some controls don't
 * match a prop one to one, and are translated when the button is drawn.
 */
import { StyleSheet, View } from "react-native";
import { Button, IconButton, useAppTheme } from "../../../components";
import { BUTTON_TYPES, type ButtonType } from "../../../components/Button";
import { useBoolean, useNumber, useSelect, useText } from "../declarations";
import { useDoc } from "../docs/useDoc";
import { ButtonStates } from "../samples/ButtonStates";
import type { SandboxEntry } from "../types";

/**
 * Taken from the button's own table, so a new type appears here by itself. Object.keys gives plain
 * strings, hence the cast.
 */
const TYPES = Object.keys(BUTTON_TYPES) as ButtonType[];
/**
 * One choice for two props: "outlined" and "link" each set one of them and "filled" sets neither,
 * so the two are not on together.
 */
const LOOKS = ["filled", "outlined", "link"] as const;
const ICONS = ["plus", "pencil", "printer", "trash-can"] as const;

/**
 * Outside the components, so both pass the same string at each drawing and the effect in useDoc
 * does not load it again.
 */
const DOCUMENT = `# Button

Its words say what a press does: "Save", "Delete list". One screen has one filled button, the others are outlined or links.

- \`type\`: **blue** for what people came for, **red** for what takes something away, **white** on dark grounds.
- \`size\`: **large** for what a whole screen is there for.
- \`loading\`: keeps the button's width. It can still be pressed unless it is \`disabled\` too.

An \`IconButton\` is for bars and rows without room for words. Its \`accessibilityLabel\` says them.
`;

const ButtonSandbox = () => {
  const { colors } = useAppTheme();
  useDoc(DOCUMENT);
  const text = useText("Text", "Save");
  const type = useSelect("Type", "blue", TYPES);
  const look = useSelect("Look", "filled", LOOKS);
  // A new array at each drawing does no harm: useControl compares the declaration as text, and
  // declares again only when that differs.
  const size = useSelect("Size", "medium", ["medium", "large"]);
  // An option's value has to be a string or number, so "none" stands for no icon and becomes
  // undefined below.
  const icon = useSelect("Icon", "none", ["none", ...ICONS]);
  const loading = useBoolean("Busy", false);
  const disabled = useBoolean("Disabled", false);
  return (
    <View style={[styles.page, type === "white" && { backgroundColor: colors.black2 }]}>
      <Button
        type={type}
        outlined={look === "outlined"}
        asLink={look === "link"}
        size={size}
        icon={icon === "none" ? undefined : icon}
        loading={loading}
        disabled={disabled}
      >
        {text}
      </Button>
    </View>
  );
};

const IconButtonSandbox = () => {
  useDoc(DOCUMENT);
  // There is no "none" here, since this button has nothing but its icon. The icon's name also
  // serves as its accessibility label.
  const iconName = useSelect("Icon", "pencil", ICONS);
  const size = useNumber("Size", 24);
  const activated = useBoolean("Activated", false);
  const progress = useBoolean("Busy", false);
  const disabled = useBoolean("Disabled", false);
  return (
    <View style={styles.page}>
      <IconButton
        iconName={iconName}
        accessibilityLabel={iconName}
        size={size}
        activated={activated}
        progress={progress}
        disabled={disabled}
      />
    </View>
  );
};

/**
 * Without flex-start, a column stretches its children, and the button would be as wide as the
 * page.
 */
const styles = StyleSheet.create({ page: { alignItems: "flex-start", padding: 16 } });

const button: SandboxEntry = {
  name: "Button",
  components: { ButtonSandbox, IconButtonSandbox, States: ButtonStates },
};

export default button;

/*
 * Shows the PromoButton under controls and in fixed arrangements. The first component reads all
 * the controls and passes their values on, leaving out the icons and the press colour while their
 * switches are off. The second places buttons in a group and side by side, to show how they divide
 * the space.
 */
import { StyleSheet, View } from "react-native";
import { useAppTheme } from "../../../components";
import { ButtonSize, PromoButton } from "../../../components/PromoButton";
import { useBoolean, useSelect, useText } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import { useIconName } from "../samples/useIconName";
import { useThemeColor } from "../samples/useThemeColor";
import type { SandboxEntry } from "../types";

const SIZES = [
  { label: "Small", value: ButtonSize.SMALL },
  { label: "Large", value: ButtonSize.LARGE },
];
/**
 * Without as const the values would widen to string, and their types would no longer hold the
 * exact colour names.
 */
const COLORS = { primary: "primary", accent: "accent", error: "error", secondary: "secondary" } as const;

const PromoButtonSandbox = () => {
  const label = useText("Button text", "Press Me");
  const disabled = useBoolean("Disabled", false);
  const outlined = useBoolean("Outlined", false);
  const loading = useBoolean("Loading", false);
  // The switch decides only whether the name reaches the button. The hook for the name runs either
  // way, so the order of hooks stays the same.
  const hasLeftIcon = useBoolean("Show Left Icon", false);
  const leftIconName = useIconName("Left Icon Name", "close");
  const hasRightIcon = useBoolean("Show Right Icon", false);
  const rightIconName = useIconName("Right Icon Name", "check");
  const size = useSelect("Size", ButtonSize.SMALL, SIZES);
  const buttonColor = useThemeColor("Button color", "primary", COLORS);
  // There is no separate colour to choose: when this is on, the button colour is used for the
  // press as well.
  const hasPressColor = useBoolean("Press Color", false);
  return (
    <SamplePage>
      <PromoButton
        label={label}
        disabled={disabled}
        outlined={outlined}
        loading={loading}
        leftIconName={hasLeftIcon ? leftIconName : undefined}
        rightIconName={hasRightIcon ? rightIconName : undefined}
        size={size}
        buttonColor={buttonColor}
        pressColor={hasPressColor ? buttonColor : undefined}
      />
    </SamplePage>
  );
};

/**
 * Loading and disabled are separate props, and the Continue button sets both.
 */
const States = () => {
  const { colors } = useAppTheme();
  return (
    <SamplePage>
      <PromoButton.Group>
        <PromoButton label="Sign In" pressColor={colors.blue700} size="large" />
        <PromoButton outlined label="Connect to a location" pressColor={colors.gray100} />
      </PromoButton.Group>
      <View style={styles.sideBySide}>
        <PromoButton
          outlined
          label="Deny"
          buttonColor={colors.error}
          leftIconName="close"
          style={styles.half}
        />
        <PromoButton label="Approve" buttonColor={colors.green500} leftIconName="check" style={styles.half} />
        <PromoButton loading disabled label="Continue" style={styles.half} />
      </View>
    </SamplePage>
  );
};

/**
 * With flexGrow the buttons on a line share the free width on top of their natural widths, so they
 * need not come out equal. When one no longer fits, it wraps to the next line and, if alone there,
 * fills it.
 */
const styles = StyleSheet.create({
  sideBySide: { flexDirection: "row", flexWrap: "wrap", gap: 12 },
  half: { flexGrow: 1 },
});

const promoButton: SandboxEntry = { name: "PromoButton", components: { PromoButtonSandbox, States } };

export default promoButton;

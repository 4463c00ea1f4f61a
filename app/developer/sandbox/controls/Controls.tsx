/*
 * Lists the declared controls as a panel, or says that there are none. An edit goes to the sandbox
 * under the control's id, and the changed state comes back from there as the control's new value.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components/Text";
import { useSandbox } from "../core/Sandbox";
import { getControls } from "../core/sandboxState";
import { useTheme } from "../core/theme";
import { Control } from "./Control";

/** The controls that the component has declared, in its order. */
export const Controls = () => {
  const { colors } = useTheme();
  const sandbox = useSandbox();
  // Taken from the state at each drawing, so the panel keeps no values of its own.
  const controls = getControls(sandbox);
  return (
    <View style={[styles.panel, { backgroundColor: colors.background }]}>
      {controls.length === 0 && (
        <Text variant="body2" style={{ color: colors.disabled }}>
          No controls
        </Text>
      )}
      {controls.map((control) => (
        <Control
          key={control.id}
          {...control}
          onChange={(value) => sandbox.updateControlValue(control.id, value)}
        />
      ))}
    </View>
  );
};

const styles = StyleSheet.create({ panel: { gap: 16, padding: 12 } });

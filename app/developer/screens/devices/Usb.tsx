/*
 * Offers two buttons that each dispatch a request for a USB test label, "control" or "large". The
 * component keeps no state and reads no result, which is why its text warns that a failure stays
 * silent.
 */
import { StyleSheet, View } from "react-native";
import { useDispatch } from "react-redux";
import { Button } from "../../../components/Button";
import { Text } from "../../../components/Text";
import { useAppTheme } from "../../../components/theme";
import { printTestLabel } from "../../state/devices";

const Usb = () => {
  const dispatch = useDispatch();
  const { colors } = useAppTheme();
  return (
    <View style={styles.column}>
      <Text style={{ color: colors.textMuted }}>
        The label goes to the first USB device, past all queues. When that fails, nothing says so.
      </Text>
      <Button onPress={() => dispatch(printTestLabel("control"))}>Print Control Label</Button>
      <Button onPress={() => dispatch(printTestLabel("large"))}>Print Large Label</Button>
    </View>
  );
};

export default Usb;

const styles = StyleSheet.create({ column: { gap: 16, padding: 16, maxWidth: 400 } });

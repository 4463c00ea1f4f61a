/*
 * Turns the two stored results, for TCP and for UDP, into advice and a list of both ways. The pair
 * picks one of four texts, so that people learn what still works, what doesn't and what to do
 * next. The Done button and the step itself share one onClose.
 */
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Button, Icon, Text, useAppTheme } from "../../components";
import { t } from "../../core/translator";
import { TCP_PORT, UDP_PORT } from "./exchange";
import { selectTcpConnectionPassed, selectUdpConnectionPassed } from "./state";
import { TestStep } from "./TestStep";

/**
 * In these texts, labels travel by TCP and searches by UDP. The port numbers are the constants of
 * the exchange, so a changed port also changes the advice.
 */
const getTexts = (tcp: boolean, udp: boolean): readonly [title: string, description: string] => {
  // Must come first: the next tests look at one way alone, so with both open, the second would
  // report that UDP is closed.
  if (tcp && udp)
    return [
      t("Both ways are open"),
      t(
        "The network lets these devices talk. If your printer still does not answer, see that it is on, and in the same network as they are.",
      ),
    ];
  if (tcp)
    return [
      t("UDP is closed"),
      t(
        "Labels can reach a printer, but a search does not find it. Ask whoever looks after your network to open UDP port %{port} between devices, or add the printer by its IP address.",
        { port: UDP_PORT },
      ),
    ];
  if (udp)
    return [
      t("TCP is closed"),
      t(
        "A search finds printers, but labels do not reach them. Ask whoever looks after your network to open TCP port %{port} between devices.",
        { port: TCP_PORT },
      ),
    ];
  // Reached when neither way passed, since each case above needs at least one of them.
  return [
    t("Both ways are closed"),
    t(
      "See that both devices are in the same Wi-Fi, that the IP address was right, and that the host still shows it. Networks for guests often keep devices apart.",
    ),
  ];
};

/** Says which kind of connection the network blocks, and what to do. */
export const NetworkTestResult = ({ onClose }: { readonly onClose: () => void }) => {
  const tcp = useSelector(selectTcpConnectionPassed);
  const udp = useSelector(selectUdpConnectionPassed);
  const [title, description] = getTexts(tcp, udp);
  return (
    <TestStep onClose={onClose} title={title} description={description}>
      <View role="list" style={styles.ways}>
        <Way name="TCP" isOpen={tcp} />
        <Way name="UDP" isOpen={udp} />
      </View>
      <Button size="large" onPress={onClose}>
        {t("Done")}
      </Button>
    </TestStep>
  );
};

/**
 * Icon, colour and words all tell the same state, so it can be read without seeing colours.
 */
const Way = ({ name, isOpen }: { readonly name: string; readonly isOpen: boolean }) => {
  const { colors } = useAppTheme();
  return (
    <View role="listitem" style={styles.way}>
      <Icon
        name={isOpen ? "check-circle" : "close-circle"}
        size={32}
        color={isOpen ? colors.green700 : colors.error}
      />
      <Text variant="subtitle1">
        {isOpen ? t("%{name}: open", { name }) : t("%{name}: closed", { name })}
      </Text>
    </View>
  );
};

const styles = StyleSheet.create({
  ways: { alignSelf: "center", gap: 16 },
  way: { flexDirection: "row", alignItems: "center", gap: 16 },
});

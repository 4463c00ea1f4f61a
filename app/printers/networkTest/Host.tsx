/*
 * Shows one of three states that useHostServers tells: a failure, the wait for an address, or the
 * address as text and QR code. The code holds just the bare address, which the client's scanner
 * turns into its test path.
 */
import { StyleSheet, View } from "react-native";
import { Icon, Loader, Text, useAppTheme } from "../../components";
import { QrCodePicture } from "../../components/QrCodePicture";
import { t } from "../../core/translator";
import { TestStep } from "./TestStep";
import { useHostServers } from "./useHostServers";

/** Shows this device's address for the other one, and answers its messages. */
export const Host = () => {
  const { colors } = useAppTheme();
  const { ipAddress, hasFailed } = useHostServers();
  // Tested before the address, so a failure hides the code even if an address is known.
  if (hasFailed)
    return (
      <TestStep
        title={t("This device can't be the host")}
        description={t(
          "Another program uses a port that the test needs. Restart this device, or let the other one be the host.",
        )}
      />
    );
  // Without an address the text ends after its colon, and a loader takes the place of the code
  // until the hook gives one.
  return (
    <TestStep
      title={t("Scan or Enter Code")}
      description={t("On the client’s device scan the QR code or manually enter the IP address")}
    >
      <View style={styles.address}>
        <Text selectable>{t("IP Address: %{ipAddress}", { ipAddress: ipAddress ?? "" })}</Text>
        {ipAddress ? (
          <QrCodePicture text={ipAddress} />
        ) : (
          <Loader containerStyle={styles.inPlaceOfCode}>
            <Text style={styles.waiting}>{t("Waiting for a network. Is this device on Wi-Fi?")}</Text>
          </Loader>
        )}
      </View>
      <View style={styles.note}>
        <Icon name="information" size={24} color={colors.primary} />
        <Text style={styles.noteText}>
          {t("Keep your device turned on and this page open until the test is finished.")}
        </Text>
      </View>
    </TestStep>
  );
};

/**
 * The loader keeps to a square of 232, and flexGrow 0 stops it from stretching beyond that.
 */
const styles = StyleSheet.create({
  address: { alignItems: "center", gap: 16 },
  inPlaceOfCode: { width: 232, height: 232, flexGrow: 0 },
  waiting: { textAlign: "center" },
  note: { flexDirection: "row", alignItems: "center", gap: 16 },
  noteText: { flex: 1 },
});

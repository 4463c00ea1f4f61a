/*
 * Offers the two kinds of gateway as large buttons of the same look. Each button calls its own
 * function of useSensorNavigation, and the choice isn't stored here. Sizes and gaps are fixed
 * styles, while the border takes its colour from the theme.
 */
import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Heading,
  Icon,
  Text,
  Touchable,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../../components";
import { Page } from "../../../components/Page";
import { t } from "../../../core/translator";
import { useSensorNavigation } from "../../components/useSensorNavigation";
import { SENSORS_PATH } from "../../paths";

/** Asks whether to set up a Bluetooth or a LoRaWAN gateway, as they are set up in different ways. */
export const GatewayOptions = () => {
  const { toAddLoraGateway, toAddBluetoothGateway } = useSensorNavigation();
  return (
    <Page title={t("Gateway Setup")} parent={SENSORS_PATH}>
      <View style={styles.options}>
        <Heading level={2}>{t("Gateway Connection Type")}</Heading>
        <OptionButton
          label={t("LORAWAN")}
          description={t("You scan the label on the gateway.")}
          onPress={toAddLoraGateway}
        />
        <OptionButton
          label={t("Bluetooth")}
          description={t("You connect the gateway to your Wi-Fi from this device.")}
          onPress={toAddBluetoothGateway}
        />
      </View>
    </Page>
  );
};

interface Props {
  readonly label: string;
  readonly description: string;
  readonly onPress: () => void;
}

/**
 * Used above its definition, which works because GatewayOptions reads it only when it is drawn,
 * after the whole module has run.
 */
const OptionButton = ({ label, description, onPress }: Props) => {
  const { colors } = useAppTheme();
  // Only the frame depends on the theme. The texts use the fixed styles that the page uses too.
  const own = useDynamicStyleSheet(sheet);
  return (
    <Touchable onPress={onPress} style={own.option}>
      <View style={styles.texts}>
        <Text variant="h5">{label}</Text>
        <Text variant="body2">{description}</Text>
      </View>
      <Icon name="chevron-right-circle" size={24} color={colors.primary} />
    </Touchable>
  );
};

/**
 * The texts take all the width that the icon leaves, so a long description wraps and the icon
 * stays at the right edge.
 */
const styles = StyleSheet.create({
  options: { gap: 16, padding: 16 },
  texts: { flex: 1, gap: 4 },
});

/**
 * Defined once outside the component, so the hook gets the same function at each render. The
 * border has the same primary colour as the icon.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    option: {
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      padding: 16,
      borderWidth: 2,
      borderRadius: 8,
      borderColor: colors.primary,
    },
  });

/*
 * Draws one notification light: an icon and a text for its level, a menu to delete it, and when it
 * was last heard from. The level comes from the state of the light's group and not from the light
 * itself. The fragment names the fields that a query has to fetch; the page spreads it unmasked,
 * so the card gets them as plain props.
 */
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { type AppTheme, Divider, Icon, IconButton, Text, useAppTheme } from "../../../../components";
import { MenuButton } from "../../../../components/Menu/MenuButton";
import { t } from "../../../../core/translator";
import { CardFrame, MAX_NUM_LINES_FOR_NAME } from "../CardFrame";
import { ICON_DISC_SIZE, IconDisc } from "../IconDisc";
import { LastReadingNote, Note } from "../Note";
import type { Light } from "../records";
import { useDeleteVisualAlertDevice } from "./useVisualAlertDeviceActions";

// The fields that queries need for this card.
graphql`
  fragment LightCard_light on VisualAlertDevice {
    id
    name
    lastEnqueueTimestamp
    visualAlertDeviceGroup {
      id
      currentState
    }
  }
`;

/** The colours in which the light itself shines. */
const LEVEL_COLORS: Readonly<Record<string, keyof AppTheme["colors"] | undefined>> = {
  LEVEL_1: "green500",
  LEVEL_2: "yellow600",
  LEVEL_3: "red500",
  LEVEL_4: "red500",
};

interface StatusProps {
  readonly status: string | null | undefined;
}

const StatusIcon = ({ status }: StatusProps) => {
  const { colors } = useAppTheme();
  // A missing or unlisted state finds no colour, and gets the plain icon without a disc.
  const color = LEVEL_COLORS[status ?? ""];
  // Levels 3 and 4 are both red, so the filled icon is what tells level 4 apart.
  const name = status === "LEVEL_4" ? "alarm-light" : "alarm-light-outline";
  return color ? (
    <IconDisc name={name} backgroundColor={colors[color] as string} />
  ) : (
    <Icon name={name} style={{ width: ICON_DISC_SIZE }} />
  );
};

const getStatusText = (status: string | null | undefined): string => {
  // Takes exactly one digit: "LEVEL_3" gives "3", while "OFF", a missing state or "LEVEL_12" gives
  // no match and reads as off. A digit without an entry in LEVEL_COLORS would still be shown as a
  // level, beside the plain icon.
  const level = /^LEVEL_(\d)$/.exec(status ?? "")?.[1];
  return level ? t("Level %{level}", { level }) : t("Off");
};

/** A notification light, and how urgent the alerts are that it shows. */
export const LightCard = ({
  light: { id, name, lastEnqueueTimestamp, visualAlertDeviceGroup },
}: {
  readonly light: Light;
}) => {
  const status = visualAlertDeviceGroup?.currentState;
  // While the deletion runs, a progress button takes the place of the menu, so it can't be started
  // a second time from this card.
  const { save: remove, isSaving: isDeleting } = useDeleteVisualAlertDevice(id);
  return (
    <CardFrame>
      <View style={styles.header}>
        <StatusIcon status={status} />
        <View style={styles.texts}>
          <Text variant="subtitle1" numberOfLines={MAX_NUM_LINES_FOR_NAME}>
            {name ?? t("Visual Alert Device")}
          </Text>
          <Note text={getStatusText(status)} />
        </View>
        {isDeleting ? (
          <IconButton progress accessibilityLabel={t("Visual alert menu button")} />
        ) : (
          <MenuButton
            accessibilityLabel={t("Visual alert menu button")}
            options={[{ text: t("Delete"), iconName: "trash-can-outline", onPress: () => void remove() }]}
          />
        )}
      </View>
      <Divider />
      <LastReadingNote timestamp={lastEnqueueTimestamp} />
    </CardFrame>
  );
};

/**
 * The texts take the room between icon and button, and minWidth 0 lets them shrink below the width
 * of a long name instead of pushing the button out.
 */
const styles = StyleSheet.create({
  header: { flexDirection: "row", alignItems: "center", gap: 12 },
  texts: { flex: 1, minWidth: 0 },
});

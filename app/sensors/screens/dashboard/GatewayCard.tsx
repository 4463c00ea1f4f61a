/*
 * Draws one gateway as a card: its name beside a state icon, a note for each system issue, and
 * below a divider the age of its last contact when that is late. Issues and the attention mark
 * arrive ready in the card, so raw events are not read here. Only lateness is judged while
 * drawing, from authTimestamp.
 */
import { StyleSheet, View } from "react-native";
import { Divider, Text } from "../../../components";
import { CardFrame, MAX_NUM_LINES_FOR_NAME } from "./CardFrame";
import type { Card } from "./groups";
import { isLate } from "./lastReading";
import { LastReadingNote, Note } from "./Note";
import type { Gateway } from "./records";
import { getServiceText } from "./serviceIssues";
import { StateIcon } from "./StateIcon";

interface Props {
  readonly card: Card<Gateway>;
  readonly onPress: () => void;
}

export const GatewayCard = ({ card: { device, issues, needsAttention }, onPress }: Props) => {
  const hasIssue = issues.system.length > 0;
  // Used only while there is no system issue. With one, the icon gets "warning" whatever
  // needsAttention says, and the frame gets the same severity.
  const state = needsAttention ? "stale" : "normal";
  return (
    <CardFrame severity={hasIssue ? "warning" : undefined} onPress={onPress}>
      <View style={styles.header}>
        <StateIcon
          name={hasIssue ? "router-wireless-off" : "router-wireless"}
          state={hasIssue ? "warning" : state}
        />
        <View style={styles.texts}>
          <Text variant="subtitle1" numberOfLines={MAX_NUM_LINES_FOR_NAME}>
            {device.name}
          </Text>
          {issues.system.map(({ id }) => (
            <Note key={id} text={getServiceText(id)} />
          ))}
        </View>
      </View>
      {isLate(device.authTimestamp) && (
        <>
          <Divider />
          <LastReadingNote timestamp={device.authTimestamp} />
        </>
      )}
    </CardFrame>
  );
};

const styles = StyleSheet.create({
  header: { flexDirection: "row", alignItems: "center", gap: 12 },
  texts: { flex: 1, minWidth: 0 },
});

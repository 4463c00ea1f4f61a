/*
 * Shows in a drawer who has been sent a work order by e-mail. The hook reads the e-mails of the
 * instance, getHistoryRows turns them into one row for each recipient, and QueryState chooses
 * between the list, the empty text and the failure text. The button at the bottom and the one in
 * the header both ask for closing through requestClose, while the drawer itself reports back
 * through cancel, as there is no result to hand over.
 */
import { FlatList, StyleSheet, View } from "react-native";
import { Divider, type PopupProps, Text } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { formatNumericDay, fromSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { QueryState } from "../../../graphql/client";
import { getFullName } from "../../../people/display";
import { getHistoryRows, type SentTo, useEmailHistory } from "./emailHistory";

interface Props extends PopupProps {
  readonly instanceId: string;
}

/** Lists the e-mails with this work order: to whom, when and by whom they were sent. */
export const EmailHistoryDrawer = ({ instanceId, open, requestClose, cancel }: Props) => {
  const { query, emails } = useEmailHistory(instanceId);
  // Rows are built only once there are e-mails, so an answer that is still missing is not mistaken
  // for an empty history. The key joins id and address because one e-mail to two recipients gives
  // two rows with the same id.
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header title={t("Send history")} onClose={requestClose} />
      <Divider />
      <View style={styles.fill}>
        <QueryState
          query={query}
          data={emails && getHistoryRows(emails)}
          empty={t("This work order has not been sent to anybody yet")}
          failed={t("The send history could not be read")}
        >
          {(rows) => (
            <FlatList
              data={rows}
              keyExtractor={({ id, emailAddress }) => id + emailAddress}
              renderItem={({ item }) => <HistoryRow {...item} />}
            />
          )}
        </QueryState>
      </View>
      <Drawer.FooterButton text={t("Done")} onPress={requestClose} />
    </Drawer>
  );
};

/**
 * Takes seconds, not milliseconds. An e-mail sent on 3 February 2024 at 13:05 local time reads
 * "02/03/24 01:05 pm".
 */
const formatTime = (seconds: number): string => {
  const time = fromSeconds(seconds);
  return `${formatNumericDay(time, "MM/DD/YY")} ${time.format("hh:mm a")}`;
};

const HistoryRow = ({ emailAddress, sender, sendTimestamp }: SentTo) => (
  <>
    <View style={styles.row}>
      <Text>{t("Recipient: %{email}", { email: emailAddress })}</Text>
      <View style={styles.line}>
        <Text variant="body2" style={styles.sender}>
          {t("Sent by: %{sender}", { sender: getFullName(sender) })}
        </Text>
        <Text variant="body2">{formatTime(sendTimestamp)}</Text>
      </View>
    </View>
    <Divider />
  </>
);

/**
 * A long sender name may shrink and wrap within its line, and the time moves below it when both do
 * not fit side by side.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  row: { gap: 4, paddingHorizontal: 16, paddingVertical: 12 },
  line: { flexDirection: "row", flexWrap: "wrap", justifyContent: "space-between", columnGap: 16 },
  sender: { flexShrink: 1 },
});

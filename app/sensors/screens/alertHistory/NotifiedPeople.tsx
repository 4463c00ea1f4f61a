/*
 * Sums up an alert's notifications as one row for each channel, with the names of the people
 * reached that way. Pressing a row opens a drawer with the same names, one below the other.
 * Channels that reached nobody are left out, and a sentence takes their place if none remain.
 */
import { StyleSheet, View } from "react-native";
import { Divider, ListItem, type PopupProps, Text, usePromisePortal } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { getFullName, type Named } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { DetailsSection } from "../../components/DetailsSection";

interface Notification {
  readonly id: string;
  readonly method?: string | null;
  readonly person?: Named | null;
}

/**
 * A function, so that `t` runs at each render and not once when the module loads. The order here
 * is the order of the rows, and a further method needs an entry to be shown.
 */
const getChannels = () => [
  { method: "PUSH", title: t("Push notification") },
  { method: "EMAIL", title: t("Email") },
  { method: "SMS", title: t("Text message") },
];

interface Props {
  readonly notifications: readonly Notification[];
}

/** The people who were told of an alert, by push message, e-mail and so on. */
export const NotifiedPeople = ({ notifications }: Props) => {
  const { showPortal } = usePromisePortal();
  // Push messages to Ana and Ben and a text message to Ana give two rows, "Push notification" with
  // both names and "Text message" with Ana's; "Email" is dropped. A person without a name counts
  // as "Unknown".
  const channels = getChannels()
    .map(({ method, title }) => ({
      title,
      listOfPeople: notifications
        .filter((notification) => notification.method === method)
        .map(({ person }) => getFullName(person) || t("Unknown")),
    }))
    .filter(({ listOfPeople }) => listOfPeople.length > 0);
  return (
    <DetailsSection title={t("People notified")}>
      {channels.length === 0 && <Text>{t("Nobody was notified.")}</Text>}
      <View style={styles.rows}>
        {channels.map((channel) => (
          <ListItem
            key={channel.title}
            title={channel.title}
            description={channel.listOfPeople.join(", ")}
            onPress={() => showPortal(NotificationsDetails, channel)}
          />
        ))}
      </View>
    </DetailsSection>
  );
};

interface DetailsProps extends PopupProps {
  readonly title: string;
  /**
   * Names can occur twice, so the drawer uses their position as the key.
   */
  readonly listOfPeople: readonly string[];
}

/** The names of all people, which a row may have no room for. */
const NotificationsDetails = ({ title, listOfPeople, open, cancel, requestClose }: DetailsProps) => (
  <Drawer visible={open} onClose={cancel}>
    <Drawer.BackButton title={title} onClose={requestClose} />
    <Divider />
    <Drawer.Content>
      {listOfPeople.map((name, at) => (
        <Text key={at}>{name}</Text>
      ))}
    </Drawer.Content>
  </Drawer>
);

// Rows have the same padding as the section around them.
const styles = StyleSheet.create({ rows: { marginHorizontal: -16 } });

import { View } from "react-native";
import { Button, ListItem, type PopupProps, Text } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { t } from "../../core/translator";

interface Props extends PopupProps {
  readonly announcements: readonly { readonly id: string; readonly title?: string | null }[];
}

/** Names what somebody has to read. There is no screen yet that opens it on the device. */
export const WaitingAnnouncements = ({ announcements, cancel }: Props) => (
  <DialogBox title={t("Announcements")} close={cancel}>
    <DialogBox.Content>
      <Text>{t("Ask your manager to show you:")}</Text>
      <View>
        {announcements.map(({ id, title }) => (
          <ListItem key={id} left="bullhorn" title={title || t("Untitled")} />
        ))}
      </View>
    </DialogBox.Content>
    <DialogBox.Footer>
      <Button asLink onPress={cancel}>
        {t("OK")}
      </Button>
    </DialogBox.Footer>
  </DialogBox>
);

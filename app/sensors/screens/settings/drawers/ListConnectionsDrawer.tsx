/*
 * Shows the given lists in a drawer, each as a heading with its items as bullets below. It is for
 * reading only: it loads and changes nothing.
 */
import { View } from "react-native";
import { Divider, Heading } from "../../../../components";
import { Drawer } from "../../../../components/Drawer";
import type { PopupProps } from "../../../../components/portal/host";
import { t } from "../../../../core/translator";
import type { LinkedLists } from "../options/linkedLists";
import { BulletedList } from "../panels/BulletedList";

interface Props extends PopupProps {
  /**
   * The id is the React key, so it has to be unique, while names may repeat. An empty array leaves
   * just the drawer's header.
   */
  readonly lists: LinkedLists["lists"];
}

/** The checklists and items that use a sensor's temperature. */
export const ListConnectionsDrawer = ({ lists, open, requestClose, cancel }: Props) => (
  <Drawer visible={open} onClose={cancel}>
    <Drawer.Header title={t("Checklists")} onClose={requestClose} />
    <Divider />
    <Drawer.Content>
      {lists.map(({ id, name, items }) => (
        <View key={id}>
          <Heading level={2} variant="subtitle1">
            {name}
          </Heading>
          <BulletedList items={items} />
        </View>
      ))}
    </Drawer.Content>
  </Drawer>
);

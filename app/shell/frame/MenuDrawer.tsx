import { StyleSheet, View } from "react-native";
import { ListItem, type PopupProps, TEXT_SCALE, useDimensions } from "../../components";
import type { ScreenArea } from "../../components/Area";
import { Drawer, DrawerPosition } from "../../components/Drawer";
import { t } from "../../core/translator";
import { AreaBadge } from "./AreaBadge";
import { MenuLogo } from "./MenuLogo";
import { useAreaMenu } from "./useAreaMenu";

interface Props extends PopupProps {
  readonly areas: readonly ScreenArea[];
}

/** The menu on a phone. It closes when the window gets wide enough for the side menu. */
export const MenuDrawer = ({ areas, open, requestClose, cancel }: Props) => {
  const { isMobile } = useDimensions();
  const { rows, selected } = useAreaMenu(areas);
  const title = t("Menu");
  return (
    <Drawer
      visible={open && isMobile}
      onClose={cancel}
      position={DrawerPosition.Left}
      width={288 * TEXT_SCALE}
      accessibilityLabel={title}
    >
      <Drawer.Header title={title} onClose={requestClose} />
      <Drawer.Content style={styles.content}>
        <View role="navigation">
          {rows.map((row) => (
            <ListItem
              key={row.path}
              title={row.title()}
              left={row.icon}
              right={<AreaBadge badge={row.badge} isSmallDevice />}
              selected={row === selected}
              onPress={() => {
                row.open();
                requestClose();
              }}
              onLongPress={row.openSecret}
            />
          ))}
        </View>
        <MenuLogo size={48} onLeave={requestClose} />
      </Drawer.Content>
    </Drawer>
  );
};

const styles = StyleSheet.create({ content: { flexGrow: 1, paddingHorizontal: 0 } });

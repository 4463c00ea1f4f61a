import type { ComponentProps } from "react";
import { Pressable, StyleSheet } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Logo } from "../../components/Logo";
import { useHistory } from "../../router";
import { DEVELOPER_ROOT } from "../../router/paths";
import { selectIsKevraAdmin } from "../../state/auth/personAuth";
import { syncUp } from "../../state/syncInfo";

interface Props extends ComponentProps<typeof Logo> {
  /** Called when the logo has opened another area. */
  readonly onLeave?: () => void;
}

/**
 * The logo at the end of both menus. A press sends all changes at once, and holding it opens the developer tools for
 * the maker's own people. Neither is shown to others.
 */
export const MenuLogo = ({ onLeave, ...logo }: Props) => {
  const dispatch = useDispatch();
  const history = useHistory();
  const isKevraAdmin = useSelector(selectIsKevraAdmin);
  const goToDevTools = () => {
    if (!isKevraAdmin) return;
    history.unsaved.leave(() => history.push(DEVELOPER_ROOT));
    onLeave?.();
  };
  return (
    <Pressable
      role="presentation"
      tabIndex={-1}
      onPress={() => dispatch(syncUp())}
      onLongPress={goToDevTools}
      style={styles.place}
    >
      <Logo {...logo} />
    </Pressable>
  );
};

const styles = StyleSheet.create({ place: { marginTop: "auto", padding: 15 } });

import type { ComponentProps } from "react";
import { Pressable, StyleSheet } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Logo } from "../../components/Logo";
import { useHistory } from "../../router";
import { DEVELOPER_ROOT } from "../../router/paths";
import { selectIsKevraAdmin } from "../../state/auth/personAuth";
import { syncUp } from "../../state/syncInfo";

interface Props extends ComponentProps<typeof Logo> {
  /** The logo has led to another area. */
  readonly onLeave?: () => void;
}

/**
 * Ends both menus. Whoever knows of it can press it to send everything at once, and the maker's own people hold it to
 * get to their tools; to others it is a picture.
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

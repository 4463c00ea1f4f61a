import { Pressable, StyleSheet } from "react-native";
import { useDispatch } from "react-redux";
import { Logo } from "../../auth/components/Logo";
import { syncUp } from "../../sync/state/actions";

/** Ends both menus. Whoever knows of it can press it to send everything at once; to others it is a picture. */
export const MenuLogo = ({ size }: { readonly size: number }) => {
  const dispatch = useDispatch();
  return (
    <Pressable role="presentation" tabIndex={-1} onPress={() => dispatch(syncUp())} style={styles.place}>
      <Logo size={size} />
    </Pressable>
  );
};

const styles = StyleSheet.create({ place: { marginTop: "auto", padding: 24 } });

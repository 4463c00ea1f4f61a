import type { ComponentProps } from "react";
import { Pressable, StyleSheet } from "react-native";
import { useDispatch } from "react-redux";
import { Logo } from "../../auth/components/Logo";
import { syncUp } from "../../sync/state/actions";

/** Ends both menus. Whoever knows of it can press it to send everything at once; to others it is a picture. */
export const MenuLogo = (props: ComponentProps<typeof Logo>) => {
  const dispatch = useDispatch();
  return (
    <Pressable role="presentation" tabIndex={-1} onPress={() => dispatch(syncUp())} style={styles.place}>
      <Logo {...props} />
    </Pressable>
  );
};

const styles = StyleSheet.create({ place: { marginTop: "auto", padding: 15 } });

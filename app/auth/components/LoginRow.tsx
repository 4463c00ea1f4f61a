import { Divider, ListItem } from "../../components";
import { useAuth } from "./AuthProvider";

/** Stands below what everybody sees, and doesn't scroll with it: whoever misses something finds out why. */
export const LoginRow = ({ title }: { readonly title: string }) => {
  const { login } = useAuth();
  return (
    <>
      <Divider />
      <ListItem left="lock-outline" title={title} onPress={() => void login()} />
    </>
  );
};

import { Divider, ListItem } from "../../components";
import { useAuth } from "./AuthProvider";

/**
 * For a place where something is out of sight while nobody is signed in. Stands below what everybody sees, and doesn't scroll
 * with it: whoever misses something finds out why.
 */
export const LoginRow = ({ title }: { readonly title: string }) => {
  const { isAuthed, login } = useAuth();
  if (isAuthed) return null;
  return (
    <>
      <Divider />
      <ListItem left="lock-outline" title={title} onPress={() => void login()} />
    </>
  );
};

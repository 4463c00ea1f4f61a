/** Whoever does not sign in has decided that nothing is printed. Nobody has to tell them. */
export class LoginRefused extends Error {
  override readonly name = "LoginRefused";

  constructor() {
    super("User must be logged in to print this label");
  }
}

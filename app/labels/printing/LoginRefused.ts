/**
 * Thrown when somebody doesn't sign in for a label that needs it. They know why nothing is printed, so nobody tells
 * them.
 */
export class LoginRefused extends Error {
  override readonly name = "LoginRefused";

  constructor() {
    super("User must be logged in to print this label");
  }
}

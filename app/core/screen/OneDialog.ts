/** Of a screen's dialogs one is open at a time. */
export class OneDialog<Dialog> {
  private left = () => {};

  constructor(private readonly show: (dialog?: Dialog) => void) {}

  /** Shows a dialog in place of the one before. `left` runs when it goes, for whatever reason. */
  open = (dialog: Dialog, left = () => {}) => {
    this.close();
    this.left = left;
    this.show(dialog);
  };

  close = () => {
    const { left } = this;
    this.left = () => {};
    this.show(undefined);
    left();
  };

  /** Takes the dialog away while its work goes on. */
  dismiss = () => {
    this.left = () => {};
    this.close();
  };
}

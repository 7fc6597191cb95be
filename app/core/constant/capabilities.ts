/**
 * Panels that switch two or four loads of their own, by product id (`_PID`) and company id (`_CID`). The device list
 * adds to them. All else that a product can do is asked of the catalogue.
 */
export const capabilities = {
  BUTTON_SETTING_2LOAD_PID: [16, 17, 21, 23, 25, 26, 27, 50],
  BUTTON_SETTING_2LOAD_CID: [] as number[],
  BUTTON_SETTING_4LOAD_PID: [18, 19, 20, 22, 24],
  BUTTON_SETTING_4LOAD_CID: [] as number[],
};

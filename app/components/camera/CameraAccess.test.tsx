/*
 * Renders the gate with a camera that is refused and the web's settings link, presses the button,
 * and waits for the toast that only a failed opening of the settings brings up.
 */
import { screen as drawn, fireEvent, render, waitFor } from '@testing-library/react-native';
import { toast } from '../../core/screen/ToastUtil';
import { CameraAccess } from './CameraAccess';

jest.mock('../../platform/camera', () => ({ requestCamera: async () => false }));
jest.mock('../../platform/system/links', () => jest.requireActual('../../platform/system/links.web'));

test('where the camera is refused and no settings can be opened, the user is told where to allow it', async () => {
  render(<CameraAccess reason="">{null}</CameraAccess>);
  fireEvent.press(drawn.getByRole('button', { name: 'Get permission' }));
  await waitFor(() => expect(toast.value?.text).toMatch(/allow the camera/));
});

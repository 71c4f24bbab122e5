import { useStore } from '@/core/dispatcher';
import { SchedulingDetailsStore as Form } from '../../details';

/** What it is about, and when. */
export const DateStep = () => <p className="poster">{useStore(Form, () => Form.get('subject'))}</p>;

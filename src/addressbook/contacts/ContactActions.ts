import { dispatch } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import type { Contact } from './Contact';
import './ContactStore';

export const ContactActions = {
  async getAll(): Promise<void> {
    try {
      const contacts = await RequestHelper.getJSON<readonly Contact[]>('/address_book/');
      dispatch({ type: 'RECEIVE_CONTACTS', contacts });
    } catch (error) {
      sendError('api/Contact#getAll', error);
      dispatch({ type: 'RECEIVE_CONTACTS_ERROR', error });
    }
  },
};

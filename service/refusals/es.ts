/*
 * Supplies the Spanish wording for the service's messages as one constant table, from refusals and
 * form errors to a few button and field labels. The English sentence is itself the key and the
 * Spanish one its value, so a lookup needs the English text character for character, including its
 * final period and the kind of apostrophe. Names in braces stand in both texts and mark where a
 * value belongs. The table holds plain strings and no logic, so filling in those values is left to
 * the code that reads it. The import is type-only and vanishes when compiled, so loading this
 * table doesn't load the index module.
 */
import type { Refusals } from './index';

/**
 * Rewording an English message means changing its key here too, since 'can’t' with a curly
 * apostrophe and "can't" with a straight one are different keys. Names in braces stay untranslated
 * but may move with Spanish word order: with 20 for {most}, 'There can be {most} rooms at most.'
 * becomes 'Puede haber 20 salas como máximo.' Some entries are fragments that must fit inside
 * others: 'Un código de acceso' as {what} gives 'Un código de acceso debe tener entre 7 y 19
 * dígitos.', hence its capital and article. Readers are addressed formally, as usted. Limits
 * written as digits, such as 8 or 200 characters, are fixed text in both languages and must change
 * together.
 */
export const es: Refusals = {
  // Signing in, and one's own account
  'Please sign in first.': 'Inicie sesión primero.',
  'Enter your password first.': 'Introduzca primero su contraseña.',
  'The current password is not correct.': 'La contraseña actual no es correcta.',
  'Too many attempts, please try again later.': 'Demasiados intentos. Inténtelo de nuevo más tarde.',
  'This link has expired.': 'Este enlace ha caducado.',
  'This link has expired or was already used. Request a new one.':
    'Este enlace ha caducado o ya se ha utilizado. Solicite uno nuevo.',
  'The session has ended.': 'La sesión ha terminado.',
  'This page belongs to a session that has ended.': 'Esta página pertenece a una sesión que ha terminado.',
  'This server has no room left to save anything. Please try again later.':
    'Este servidor no tiene espacio para guardar nada más. Inténtelo de nuevo más tarde.',
  'This meeting was changed in another window after you opened it here. Open it again, then make your changes.':
    'Esta reunión se modificó en otra ventana después de abrirla aquí. Vuelva a abrirla y haga entonces sus cambios.',
  'This page is out of date. Load it again.': 'Esta página está desactualizada. Vuelva a cargarla.',
  'This page is out of date. Go back and load it again.':
    'Esta página está desactualizada. Vuelva atrás y cárguela de nuevo.',
  'Switch to another account?': '¿Cambiar a otra cuenta?',
  'You are signed in as {own}.': 'Ha iniciado sesión como {own}.',
  'This link opens the account of {other}.': 'Este enlace abre la cuenta de {other}.',
  'Stay in my account': 'Seguir en mi cuenta',
  'Switch account': 'Cambiar de cuenta',
  'You can invite up to {most} people a day.': 'Puede invitar a un máximo de {most} personas al día.',
  'You can invite up to {most} people a day until you have confirmed your address. We have sent a link to {email}.':
    'Puede invitar a un máximo de {most} personas al día hasta que confirme su dirección. Hemos enviado un enlace a {email}.',
  'An account with this email address already exists.': 'Ya existe una cuenta con este correo electrónico.',
  'This email address is already in use.': 'Este correo electrónico ya está en uso.',
  'This is not an email address.': 'Esto no es una dirección de correo electrónico.',
  'This username is not available.': 'Este nombre de usuario no está disponible.',
  'There is no company at this address.': 'No hay ninguna empresa en esta dirección.',
  'Your company decides whether security codes are used.':
    'Su empresa decide si se utilizan códigos de seguridad.',
  'The site decides whether security codes are used.': 'El sitio decide si se utilizan códigos de seguridad.',
  'You have too many phone numbers.': 'Tiene demasiados números de teléfono.',
  'Someone else has registered this phone number.': 'Otra persona ya ha registrado este número de teléfono.',
  'A phone number begins with "+" and the country code.':
    'Un número de teléfono empieza por "+" y el prefijo del país.',
  'An access code consists of digits.': 'Un código de acceso solo contiene dígitos.',
  'This access code is already in use.': 'Este código de acceso ya está en uso.',
  'This access code can’t be used any more.': 'Este código de acceso ya no se puede utilizar.',
  'This passcode can’t be used.': 'Esta contraseña no se puede utilizar.',
  'The music needs a name without special characters.':
    'La música debe tener un nombre sin caracteres especiales.',
  'This file is no MP3 or WAV recording, whatever its name says.':
    'Este archivo no es una grabación MP3 ni WAV, aunque su nombre lo diga.',
  'This music is gone.': 'Esta música ya no existe.',
  'Only MP3 and WAV files are supported.': 'Solo se admiten archivos MP3 y WAV.',
  'The email address or password is not correct.': 'El correo electrónico o la contraseña no son correctos.',
  'The code is wrong or has expired.': 'El código es incorrecto o ha caducado.',
  'The sign-in was cancelled.': 'Se ha cancelado el inicio de sesión.',
  'The sign-in token is not valid.': 'Este enlace para iniciar sesión no es válido.',
  'Sign in at {address}': 'Inicie sesión en {address}',
  'Go back to your own account first.': 'Vuelva primero a su propia cuenta.',
  'You cannot sign in as this host.': 'No puede iniciar sesión como este anfitrión.',
  'This is your own account.': 'Esta es su propia cuenta.',
  'Sign in yourself to do that.': 'Para hacer eso debe iniciar sesión usted mismo.',
  'Only the owner of this account can do that.': 'Solo el titular de esta cuenta puede hacer eso.',
  'You are the only administrator. Make someone else an administrator before you delete your account.':
    'Usted es el único administrador. Nombre a otro antes de eliminar su cuenta.',
  'The password must have at least 8 characters, with lowercase and uppercase letters, a number and a symbol.':
    'La contraseña debe tener al menos 8 caracteres, con minúsculas, mayúsculas, un número y un símbolo.',
  'The password can have up to 200 characters.': 'La contraseña puede tener hasta 200 caracteres.',
  'If an account uses this address, we have sent a link to it.':
    'Si una cuenta utiliza esta dirección, le hemos enviado un enlace.',
  'The passwords do not match.': 'Las contraseñas no coinciden.',
  'The name is empty, too long or contains special characters.':
    'El nombre está vacío, es demasiado largo o contiene caracteres especiales.',
  'The email address is invalid.': 'El correo electrónico no es válido.',
  'The public email address is invalid.': 'El correo electrónico público no es válido.',
  'The address of the website is invalid.': 'La dirección del sitio web no es válida.',
  'The PIN must have between 3 and 19 digits.': 'El PIN debe tener entre 3 y 19 dígitos.',
  'The access code must have between 3 and 19 digits.':
    'El código de acceso debe tener entre 3 y 19 dígitos.',
  'The passcode can have up to 32 digits.': 'La contraseña de la reunión puede tener hasta 32 dígitos.',
  'There is no such time zone.': 'Esta zona horaria no existe.',
  'There is no such playlist.': 'Esta lista de reproducción no existe.',
  'These polls are too long.': 'Estas encuestas son demasiado largas.',
  'There is no room for more in your calendar. Delete a meeting first.':
    'No hay sitio para más en su calendario. Elimine primero una reunión.',
  'There is room for {most} conversations.': 'Hay sitio para {most} conversaciones.',
  'There is room for {most} departments.': 'Hay sitio para {most} departamentos.',
  'There is room for {most} addresses.': 'Hay sitio para {most} direcciones.',
  'There is room for {most} contacts.': 'Hay sitio para {most} contactos.',
  'There is room for {most} groups.': 'Hay sitio para {most} grupos.',
  'There is room for {most} pieces of your own.': 'Hay sitio para {most} piezas de música propias.',
  'There is no such token.': 'Este token no existe.',
  'Enter the stream key.': 'Introduzca la clave de la transmisión.',
  'Enter the address to stream to.': 'Introduzca la dirección a la que se transmite.',
  'This is no push service.': 'Esto no es un servicio de notificaciones.',

  // Meetings
  'There is no meeting with this access code.': 'No hay ninguna reunión con este código de acceso.',
  'There is no such meeting.': 'Esta reunión no existe.',
  'You have no such meeting.': 'Esta reunión no es suya.',
  'This meeting asks for a passcode.': 'Esta reunión requiere una contraseña.',
  'This passcode is not correct.': 'La contraseña de la reunión no es correcta.',
  'This meeting is over.': 'Esta reunión ha terminado.',
  'This meeting is over or was cancelled, or you are not invited any more.':
    'Esta reunión ha terminado o se ha cancelado, o usted ya no está invitado.',
  'This meeting has begun.': 'Esta reunión ya ha empezado.',
  'This time has passed.': 'Esta hora ya ha pasado.',
  'This series has no upcoming meetings.': 'Esta serie no tiene más reuniones programadas.',
  'A recurring meeting can’t become a single one.':
    'Una reunión periódica no puede convertirse en una reunión única.',
  'A meeting can’t have this duration.': 'Una reunión no puede tener esta duración.',
  'A webinar needs an access code of its own.': 'Un seminario web necesita su propio código de acceso.',
  'One of these numbers can’t be used for meetings. Choose another one.':
    'Uno de estos números no se puede utilizar para reuniones. Elija otro.',
  'Not everyone who has the old number could use this one. Choose another one.':
    'No todos los que tienen el número antiguo podrían usar este. Elija otro.',
  'Someone else has this number. Choose another one.': 'Este número ya lo tiene otra persona. Elija otro.',
  'This number can’t be used to call a person. Choose another one.':
    'Este número no sirve para llamar a una persona. Elija otro.',
  'Only the organizer of the meeting can do that.': 'Solo el organizador de la reunión puede hacer eso.',
  'Only a moderator can do that.': 'Solo un moderador puede hacer eso.',
  'The moderators decide that.': 'Eso lo deciden los moderadores.',
  'You have not been admitted yet.': 'Todavía no se le ha admitido.',
  'You were removed from this meeting.': 'Se le ha expulsado de esta reunión.',
  'You were not in this meeting.': 'Usted no estuvo en esta reunión.',
  'You are not in this meeting.': 'Usted no está en esta reunión.',
  'This meeting is recorded already.': 'Esta reunión ya se está grabando.',
  'Private chat is not allowed here.': 'Aquí no se permiten los mensajes privados.',
  'You may not write there.': 'Aquí no puede escribir.',
  'You may not share files here.': 'Aquí no puede compartir archivos.',
  'Guests have shared too many files in this meeting.':
    'Los invitados han compartido demasiados archivos en esta reunión.',
  'The rooms are closing.': 'Las salas se están cerrando.',
  'Breakout rooms are open.': 'Hay salas de grupo abiertas.',
  'A one-on-one meeting is open.': 'Hay una reunión individual en curso.',
  'Please answer all questions.': 'Responda a todas las preguntas.',
  'Registration for this webinar has closed.': 'El registro en este seminario web está cerrado.',
  'You may not watch this stream.': 'Usted no puede ver esta transmisión.',
  'They have not been admitted to the meeting.': 'Todavía no se ha admitido a esta persona en la reunión.',
  'They have not been admitted.': 'Todavía no se ha admitido a esta persona.',
  'They are not in the meeting.': 'Esta persona no está en la reunión.',
  'They are not there.': 'Esta persona no está.',
  'They are in another room.': 'Esta persona está en otra sala.',
  'That is not possible for this participant.': 'Eso no es posible con este participante.',
  'You are not in this room.': 'Usted no está en esta sala.',
  'There is no such room.': 'Esta sala no existe.',
  'A room of this plan is closed.': 'Una sala de este plan está cerrada.',
  'There can be {most} rooms at most.': 'Puede haber {most} salas como máximo.',
  'This address has expired.': 'Esta dirección ha caducado.',
  'This is not your meeting.': 'Esta reunión no es suya.',
  'A meeting can’t be repeated like this.': 'Una reunión no se puede repetir así.',
  'There is no such poll to change.': 'Esta encuesta no se puede cambiar.',
  'You have no such webinar.': 'Este seminario web no es suyo.',
  'There is no such webinar.': 'Este seminario web no existe.',
  'There is no such stream.': 'Esta transmisión no existe.',
  'This part of the stream is over.': 'Esta parte de la transmisión ya ha pasado.',

  // Files and recordings
  'The file is empty.': 'El archivo está vacío.',
  'The file is too large.': 'El archivo es demasiado grande.',
  'File is required.': 'Elija un archivo.',
  'Choose the file again.': 'Vuelva a elegir el archivo.',
  'This upload has expired. Choose the file again.': 'La carga ha caducado. Vuelva a elegir el archivo.',
  'The file has not arrived.': 'El archivo no ha llegado.',
  'This piece does not fit the file.': 'Esta parte no corresponde al archivo.',
  'The file has not arrived in full.': 'El archivo no ha llegado entero.',
  'This is not the file that was announced.': 'Este no es el archivo anunciado.',
  'This type of file is not supported': 'Este tipo de archivo no es compatible',
  'This file is not a picture.': 'Este archivo no es una imagen.',
  'The picture has less than {shortest} pixels on a side.':
    'La imagen tiene menos de {shortest} píxeles en uno de sus lados.',
  'Choose a PNG, JPEG or GIF picture.': 'Elija una imagen PNG, JPEG o GIF.',
  'The picture is larger than 10 MB.': 'La imagen supera los 10 MB.',
  'This file is not ready.': 'Este archivo todavía no está listo.',
  'This file is no longer shared.': 'Este archivo ya no se comparte.',
  'This file has been deleted in the meantime.': 'Este archivo se ha eliminado entretanto.',
  'This document is gone.': 'Este documento ya no existe.',
  'Your drive has too little room for this. Permanently delete files to make room.':
    'En su Drive no hay sitio suficiente para esto. Elimine archivos definitivamente para hacer sitio.',
  'You have no such recording.': 'Esta grabación no existe.',
  'This recording is still running.': 'Esta grabación todavía está en curso.',
  'There is no transcript of this meeting.': 'No hay transcripción de esta reunión.',
  'There is no such file.': 'Este archivo no existe.',
  'You have no such file.': 'Este archivo no es suyo.',
  'There is no such page.': 'Esta página no existe.',
  'There is no such background.': 'Este fondo no existe.',
  'There is room for {most} backgrounds. Delete one first.':
    'Hay sitio para {most} fondos. Elimine uno primero.',
  'This file is not an MP3.': 'Este archivo no es un MP3.',
  'The recording has not arrived.': 'La grabación no ha llegado.',
  'This machine has no browser that could record.':
    'Este servidor no tiene ningún navegador que pueda grabar.',
  'This is not part of the plan.': 'Esto no forma parte de su plan.',
  'This address is for the recorder alone.': 'Esta dirección es solo para la grabación.',

  // Contacts and chat
  'A contact with this email already exists.': 'Ya existe un contacto con este correo electrónico.',
  'This contact does not exist.': 'Este contacto no existe.',
  'This contact is not in your address book.': 'Este contacto no está en su libreta de direcciones.',
  'Some of these contacts do not exist.': 'Algunos de estos contactos no existen.',
  'There is a group with this name already.': 'Ya existe un grupo con este nombre.',
  'This group does not exist.': 'Este grupo no existe.',
  'The name is too long.': 'El nombre es demasiado largo.',
  'A name can’t contain "<" or ">".': 'Un nombre no puede contener "<" ni ">".',
  'This is not a phone number.': 'Esto no es un número de teléfono.',
  'Someone else in this file has the same email address.':
    'Otra persona de este archivo tiene el mismo correo electrónico.',
  'Enter an email address or a phone number.': 'Introduzca un correo electrónico o un número de teléfono.',
  'A file can have {most} people. Put the others into a second file.':
    'Un archivo puede contener {most} personas. Ponga las demás en otro archivo.',
  'You may not read there.': 'Aquí no puede leer.',
  'You are in no such channel.': 'Usted no está en este canal.',
  'They can join no such channel.': 'Esta persona no puede unirse al canal.',

  // Podcasts
  'The show that you requested does not exist.': 'El programa que busca no existe.',
  'The episode does not exist.': 'Este episodio no existe.',
  'This is not your show.': 'Este programa no es suyo.',
  'You have already left a review for this show.': 'Ya ha dejado una reseña de este programa.',
  'A podcast needs a title.': 'Un podcast necesita un título.',
  'Must enter a title': 'Introduzca un título',
  'The URL you entered is invalid.': 'La URL introducida no es válida.',
  'One account can have {most} podcasts.': 'Una cuenta puede tener {most} podcasts.',
  'Must select a date': 'Elija una fecha',
  'There is no such category.': 'Esta categoría no existe.',
  'You have no such review.': 'Esta reseña no es suya.',
  'There is nobody of this name.': 'No hay nadie con este nombre.',
  'Nothing was found at this address.': 'No se ha encontrado nada en esta dirección.',
  'What lies at this address is larger than {most} MB.':
    'Lo que hay en esta dirección ocupa más de {most} MB.',
  'This is no web address. One begins with "https://" or "http://".':
    'Esto no es una dirección web. Debe empezar por "https://" o "http://".',
  'This address does not lead to the public internet.': 'Esta dirección no lleva a la Internet pública.',
  'The server at this address refuses to answer ({status}).':
    'El servidor de esta dirección se niega a responder ({status}).',
  'The server at this address does not answer.': 'El servidor de esta dirección no responde.',
  'This address does not lead to the feed of a podcast.':
    'Esta dirección no lleva al canal RSS de un podcast.',
  'This feed has no episodes with sound.': 'Este canal RSS no tiene episodios con audio.',
  'This file is neither an MP3 nor an M4A.': 'Este archivo no es ni MP3 ni M4A.',
  'Another podcast is being imported. Please wait until it is here.':
    'Se está importando otro podcast. Espere a que termine.',
  'The address may have small letters, digits and single hyphens.':
    'La dirección puede tener minúsculas, dígitos y guiones sueltos.',
  'This address is taken.': 'Esta dirección ya está ocupada.',
  'This show has been locked. Please contact customer service for more information.':
    'Este programa está bloqueado. Póngase en contacto con el servicio de atención al cliente.',

  // Administration
  'Name is required.': 'El nombre es obligatorio.',
  'Name can not be blank': 'Introduzca un nombre',
  'Code is required.': 'El código es obligatorio.',
  'A phone number has between 4 and 14 digits.': 'Un número de teléfono tiene entre 4 y 14 dígitos.',
  'A number has between 6 and 15 digits.': 'Un número tiene entre 6 y 15 dígitos.',
  'There must be room for at least one host.': 'Debe haber sitio para al menos un anfitrión.',
  'The address must begin with https://': 'La dirección debe empezar por https://',
  'Only an administrator of this company can do that.':
    'Solo un administrador de esta empresa puede hacer eso.',
  'Only a reseller administrator can do that.': 'Solo un administrador de revendedor puede hacer eso.',
  'A host with this email address already exists.': 'Ya existe un anfitrión con este correo electrónico.',
  'You cannot delete your own account here.': 'Aquí no puede eliminar su propia cuenta.',
  'Another administrator has to change your own role.': 'Su propio rol debe cambiarlo otro administrador.',
  'Change your own email address in your settings.':
    'Cambie su propio correo electrónico en su configuración.',
  'There are no people in this file.': 'No hay personas en este archivo.',
  'There are no hosts in this file.': 'No hay anfitriones en este archivo.',
  'Another file is being processed. Wait until it is done.':
    'Se está procesando otro archivo. Espere a que termine.',
  'Choose a country.': 'Elija un país.',
  'Choose a company.': 'Elija una empresa.',
  'Enter an amount.': 'Introduzca un importe.',
  'Enter a number and its country.': 'Introduzca un número y su país.',
  'There is no such country. Its code has two letters, such as "GB".':
    'Ese país no existe. Su código tiene dos letras, por ejemplo «ES».',
  'Enter the color like this: #3355aa.': 'Introduzca el color así: #3355aa.',
  'This number is in the list already.': 'Este número ya está en la lista.',
  'This code exists already.': 'Este código ya existe.',
  'There is no such promo code.': 'Este código promocional no existe.',
  'A host can have one plan only.': 'Un anfitrión solo puede tener un plan.',
  'A plan can only become another plan.': 'Un plan solo se puede sustituir por otro plan.',
  'This is not a valid card number.': 'Este número de tarjeta no es válido.',
  'The card has expired, or the date is not valid.': 'La tarjeta ha caducado o la fecha no es válida.',
  'The security code has three or four digits.': 'El código de seguridad tiene tres o cuatro dígitos.',
  'The card company doesn’t know this card. Enter it again.':
    'El emisor no reconoce esta tarjeta. Introdúzcala de nuevo.',
  'The card on file has changed. Look at the new one, then confirm again.':
    'La tarjeta registrada ha cambiado. Compruebe la nueva y confirme otra vez.',
  'There is no card on file.': 'No hay ninguna tarjeta registrada.',
  'Only the company itself can change its card.': 'Solo la propia empresa puede cambiar su tarjeta.',
  'There is no such company.': 'Esta empresa no existe.',
  'There is no such site.': 'Este sitio no existe.',
  'There is no such domain.': 'Este dominio no existe.',
  'There is no such theme.': 'Este tema no existe.',
  'There is no such address.': 'Esta dirección no existe.',
  'There is no such endpoint.': 'Este punto de conexión no existe.',
  'The company name is empty, too long or contains special characters.':
    'El nombre de la empresa está vacío, es demasiado largo o contiene caracteres especiales.',
  'Use 3 to 63 lowercase letters, digits and hyphens, with a letter or digit at both ends.':
    'Utilice entre 3 y 63 minúsculas, dígitos y guiones, con una letra o un dígito en ambos extremos.',
  'Use at least one letter.': 'Utilice al menos una letra.',
  'This address is already in use.': 'Esta dirección ya está en uso.',
  'This is not a web address.': 'Esto no es una dirección web.',
  'Enter domains like this: https://www.example.com.':
    'Introduzca los dominios así: https://www.example.com.',
  'There is a department with this name already.': 'Ya existe un departamento con este nombre.',
  'There is no such department.': 'Este departamento no existe.',
  'There are still hosts in this department. Move them to another one first.':
    'Todavía hay anfitriones en este departamento. Páselos primero a otro.',
  'There is no such dial-in number.': 'Este número de marcación no existe.',
  'There is no such phone number.': 'Este número de teléfono no existe.',
  'The phone number is not valid.': 'El número de teléfono no es válido.',
  'There is a greeting for {language} already. Delete it before you add another one.':
    'Ya hay un saludo en {language}. Elimínelo antes de añadir otro.',
  'There is no such greeting.': 'Este saludo no existe.',

  // Hosts, and files with many of them
  'There is no such host.': 'Este anfitrión no existe.',
  '{what} must have between 7 and 19 digits.': '{what} debe tener entre 7 y 19 dígitos.',
  'An access code': 'Un código de acceso',
  'A moderator PIN': 'Un PIN de moderador',
  "You've met the maximum host limit": 'Ha alcanzado el número máximo de anfitriones',
  'All {count} places of {product} are taken.': 'Las {count} plazas de {product} están ocupadas.',
  'The company does not have this subscription.': 'La empresa no tiene esta suscripción.',
  'A file can have {most} hosts. Put the others into a second file.':
    'Un archivo puede contener {most} anfitriones. Ponga los demás en otro archivo.',
  'No one has been added yet.': 'Todavía no se ha añadido a nadie.',
  'Line {number} ({name}): {fault}': 'Línea {number} ({name}): {fault}',
  'Line {number}: {fault}': 'Línea {number}: {fault}',
  'And {others} more.': 'Y {others} más.',
  'The name is missing.': 'Falta el nombre.',
  'The email address is missing.': 'Falta el correo electrónico.',
  'One of the dial-in numbers doesn’t belong to the company.':
    'Uno de los números de marcación no pertenece a la empresa.',

  // Products and subscriptions
  'There is no such product.': 'Este producto no existe.',
  'There is no such subscription.': 'Esta suscripción no existe.',
  'There is no such group.': 'Este grupo no existe.',
  'The product has this group already.': 'El producto ya tiene este grupo.',
  '{product} has no price in {currency} here. Choose another product.':
    '{product} no tiene aquí precio en {currency}. Elija otro producto.',
  'No product has a price in this currency.': 'Ningún producto tiene precio en esta moneda.',
  'Its subscriptions are priced in {currency}. End them first.':
    'Las suscripciones tienen precios en {currency}. Finalícelas primero.',
  'The company has {product} already.': 'La empresa ya tiene {product}.',
  'More hosts than that have it.': 'Ya lo tienen más anfitriones.',
  'This is charged once. Create a transaction for it.':
    'Esto se cobra una sola vez. Cree una transacción para ello.',
  "This is what the company's own numbers cost in a month. Change it there.":
    'Esto es lo que cuestan al mes los números propios de la empresa. Cámbielo allí.',
  'This feature is not offered here.': 'Esta función no se ofrece aquí.',
  'Enter a whole number for "{feature}".': 'Introduzca un número entero para "{feature}".',
  'An amount can’t contain a part of a cent.': 'Un importe no puede contener fracciones de céntimo.',
  'Rate can not be negative': 'La tarifa no puede ser negativa',
  'Minutes must be a positive integer': 'Los minutos deben ser un número entero positivo',
  'URL must start with https or /': 'La URL debe empezar por https o /',
  'Code cannot be longer than 64 characters.': 'El código no puede tener más de 64 caracteres.',
  'Percentage discount must be a whole number between 0 and 100, inclusive.':
    'El descuento debe ser un número entero entre 0 y 100.',

  // Money
  'This company has {count} hosts.': 'Esta empresa tiene {count} anfitriones.',
  'Choose US or Canadian dollars.': 'Elija dólares estadounidenses o canadienses.',
  'This company is billed in {currency}.': 'A esta empresa se le factura en {currency}.',
  'Enter the amount to pay.': 'Introduzca el importe que se va a pagar.',
  'No more than {amount} is due.': 'No se deben más de {amount}.',
  'Up to {amount} of this payment can be refunded.': 'Se pueden reembolsar hasta {amount} de este pago.',
  'This payment has been refunded already.': 'Este pago ya se ha reembolsado.',
  'This payment belongs to another company.': 'Este pago pertenece a otra empresa.',
  'This belongs to another payment. Reload the page.':
    'Esto pertenece a otro pago. Vuelva a cargar la página.',
  "The bank hasn't answered yet. The payment appears in your transactions as soon as it does. It is made only once, even if you confirm it again.":
    'El banco todavía no ha respondido. El pago aparecerá en sus transacciones en cuanto lo haga. Solo se realiza una vez, aunque lo confirme de nuevo.',
  'More is allocated to invoices than was paid.': 'Se ha asignado a facturas más de lo que se pagó.',
  'More is allocated to invoice {number} than is open.':
    'Se ha asignado a la factura {number} más de lo pendiente.',
  'An invoice can only be named once.': 'Una factura solo se puede indicar una vez.',
  'There is no such invoice.': 'Esta factura no existe.',
  'There is no such receipt.': 'Este recibo no existe.',
  'There is no such payment.': 'Este pago no existe.',
  'There is no such transaction.': 'Esta transacción no existe.',

  // The service itself
  'Use up to {most} characters.': 'Utilice {most} caracteres como máximo.',
  'Enter {most} or less.': 'Introduzca {most} o menos.',
  'Enter {least} or more.': 'Introduzca {least} o más.',
  'Please fill in this field.': 'Rellene este campo.',
  'Something went wrong': 'Algo ha ido mal',
  'This page belongs to another site.': 'Esta página pertenece a otro sitio.',
  'This service does not know itself by this name. Set PUBLIC_URL to its address.':
    'Este servicio no se reconoce con este nombre. Ponga su dirección en PUBLIC_URL.',
  'The body is no JSON.': 'El contenido de la solicitud no es JSON.',
  'This mail is gone.': 'Este correo ya no existe.',
  'That is more than a speed test sends.': 'Eso es más de lo que envía una prueba de conexión.',

  // Pages outside the client
  "{product} can't be connected here": '{product} no se puede conectar aquí',
  'This service isn’t connected to {product} yet.': 'Este servicio todavía no está conectado con {product}.',
  'Back to the dashboard': 'Volver al panel de control',
  'This application is not known here': 'Esta aplicación no se conoce aquí',
  'Nothing was shared with it.': 'No se ha compartido nada con ella.',
  'Go to your meetings': 'Ir a sus reuniones',
  'Sign in with your company': 'Iniciar sesión con su empresa',
  'Security code': 'Código de seguridad',
  Continue: 'Continuar',
  'We have sent a code to {email}.': 'Hemos enviado un código a {email}.',
  'Enter your password once. From then on, {provider} is enough.':
    'Introduzca su contraseña una vez. Después bastará con {provider}.',
  'Too much time has passed. Please begin the sign-up again.':
    'Ha pasado demasiado tiempo. Vuelva a empezar el registro.',
  'Sign in with {provider}': 'Iniciar sesión con {provider}',
  'Email address': 'Correo electrónico',
  Password: 'Contraseña',
  Cancel: 'Cancelar',
  'My music': 'Mi música',
};
